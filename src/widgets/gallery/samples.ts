// The samples of the gallery, a page that shows most widgets. Each file `*.samples.ts` beside the widgets exports one
// family of samples, which the gallery shows under one heading.
import type { Component } from 'vue'

export interface Sample {
  widget: Component
  /** true shows 没有页面使用 beside the widget's name */
  isUnused?: true
  attributes: Record<string, unknown>
  /** a short text beside the widget's name that says what the sample shows: 长标题 */
  note?: string
  /** the widget's functions that the gallery calls, each with its argument: `{ changeState: { show: true } }` */
  messages: Record<string, Record<string, unknown>>
}

export interface Family {
  name: string
  samples: Sample[]
  /** true if the widgets send requests: the gallery then shows them only to signed-in users */
  needsSession: boolean
}

type MarkedWidget = Pick<Sample, 'widget' | 'isUnused'>

/** Marks a widget that no page uses. Use it in the rows that you pass to `family`: `[unused(Tabbar), …]`. */
export const unused = (widget: Component): MarkedWidget => ({ widget, isUnused: true })

type SampleRow = [
  widget: Component | MarkedWidget,
  attributes?: Record<string, unknown>,
  note?: string,
  messages?: Record<string, Record<string, unknown>>,
]

/**
 * Returns samples of widgets, which the gallery shows under the heading `name`:
 * `export default family('按钮', [[BoxBtn, { content: '提交' }, '通栏'], …])`
 *
 * For the parts of a row, see `Sample`. Set `needsSession` if the widgets send requests.
 */
export const family = (name: string, rows: SampleRow[], needsSession = false): Family => ({
  name,
  samples: rows.map(([widget, attributes = {}, note, messages = {}]) => ({
    ...('isUnused' in widget ? (widget as MarkedWidget) : { widget }),
    attributes,
    note,
    messages,
  })),
  needsSession,
})
