// The samples of the gallery, a page that shows all widgets. Each file `*.samples.ts` beside the widgets exports one
// family of samples, which the gallery shows under one heading.
import type { Component } from 'vue'

export interface Sample {
  widget: Component
  /** set if no page uses the widget: the gallery then shows 没有页面使用 */
  isUnused?: true
  attributes: Record<string, unknown>
  /** a short text beside the widget's name that says what the sample shows: 长标题 */
  note?: string
  /**
   * Functions that the widget exposes, by name, with the argument for a call: `{ changeState: { show: true } }`. The
   * gallery calls them when it opens, and has a button for each to call it again.
   */
  messages: Record<string, Record<string, unknown>>
}

export interface Family {
  name: string
  samples: Sample[]
  /** whether the widgets send requests by themselves: the gallery then shows them only if the user is signed in */
  needsSession: boolean
}

type MarkedWidget = Pick<Sample, 'widget' | 'isUnused'>

/** Marks a widget that no page uses, in a row of `family`: `[unused(Tabbar), { … }]`. */
export const unused = (widget: Component): MarkedWidget => ({ widget, isUnused: true })

type SampleRow = [
  widget: Component | MarkedWidget,
  attributes?: Record<string, unknown>,
  note?: string,
  messages?: Record<string, Record<string, unknown>>,
]

/**
 * Returns samples for the gallery, which shows them under the heading `name`. Each row describes one sample: the widget
 * and, if needed, its attributes, a note and its messages. `Sample` explains them. Set `needsSession` if the widgets
 * send requests by themselves: they are then shown only after signing in.
 *
 * Example: `export default family('按钮', [[BoxBtn, { content: '提交' }, '通栏'], …])`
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
