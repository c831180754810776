import { shallowReactive } from 'vue'
import { useBusy } from '@/composables/sending/use-busy'
import { useShared, type Api } from '@/shared'
import { outcomeOf } from '@/shared/outcomes'
import { useLatest } from './use-latest'
import { lackOf, nothing, reasonIn, unheard, type Lack } from './use-refusal'

export interface PageRecord<T> {
  /** nothing before it has come */
  data?: T
  /** why it could not be had */
  lack?: Lack
  load: () => Promise<void>
}

/** The server's operations, for the one who reads a record. */
export type RecordApi = Pick<Api, 'ask' | 'get'>

/**
 * The record that a page is about, asked for when the page opens. `page-frame` shows the page once it is there. `msg`
 * tells what the user waits for; without it the page stays in use meanwhile. What goes through the `api` that `ask` is
 * given tells, too, why the server refuses it.
 */
export function useRecord<T>(
  ask: (api: RecordApi) => Promise<T | undefined>,
  msg = '正在加载中，请稍候',
): PageRecord<T> {
  const { api } = useShared()
  const busy = useBusy({ mayLeave: true })
  const latest = useLatest()

  async function load(): Promise<void> {
    const lacks: Lack[] = []
    async function heard(...question: Parameters<Api['ask']>) {
      const answer = await api.ask(...question)
      const lack = outcomeOf(answer) === 'nothing' ? nothing(reasonIn(answer)) : lackOf(answer)
      if (lack) lacks.push(lack)
      return answer
    }
    const get = async (...question: Parameters<Api['ask']>) => (await heard(...question)).data
    const asked = ask({ ask: heard as Api['ask'], get: get as Api['get'] })
    await latest(msg ? busy(asked, msg) : asked, (data) => {
      // What is shown already stays when it can't be had anew.
      record.data = data ?? record.data
      const lack = lacks.find(({ mayHelp }) => mayHelp) ?? lacks[0] ?? unheard
      record.lack = record.data ? undefined : lack
    })
  }
  const record = shallowReactive<PageRecord<T>>({ load })
  void load()
  return record
}
