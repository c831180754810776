// What the gallery shows. A file `*.samples.ts` beside the widgets tells one family of them.
import type { Component } from 'vue'

export interface Sample {
  widget: Component
  /** the widget is offered, but no page places it */
  isUnplaced?: true
  attributes: Record<string, unknown>
  note?: string
  /** messages that the widget takes, by name: the gallery has a button for each */
  messages: Record<string, Record<string, unknown>>
}

export interface Family {
  name: string
  samples: Sample[]
  /** its widgets ask the server by themselves */
  asksServer: boolean
}

type Placed = Pick<Sample, 'widget' | 'isUnplaced'>

/** `[unplaced(TabBar), { … }]` */
export const unplaced = (widget: Component): Placed => ({ widget, isUnplaced: true })

type Told = [
  widget: Component | Placed,
  attributes?: Record<string, unknown>,
  note?: string,
  messages?: Record<string, Record<string, unknown>>,
]

/** `export default family('按钮', [[BoxBtn, { content: '提交' }, '通栏'], …])` */
export const family = (name: string, told: Told[], asksServer = false): Family => ({
  name,
  samples: told.map(([widget, attributes = {}, note, messages = {}]) => ({
    ...('isUnplaced' in widget ? (widget as Placed) : { widget }),
    attributes,
    note,
    messages,
  })),
  asksServer,
})
