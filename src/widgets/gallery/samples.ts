// The types of the gallery's samples. Each file `*.samples.ts` beside the widgets exports one family.
import type { Component } from 'vue'

export interface Sample {
  widget: Component
  /** no page uses the widget */
  isUnused?: true
  attributes: Record<string, unknown>
  note?: string
  /** messages that the widget takes, by name: the gallery has a button for each */
  messages: Record<string, Record<string, unknown>>
}

export interface Family {
  name: string
  samples: Sample[]
  /** the widgets send requests by themselves, so they are shown only after signing in */
  needsSession: boolean
}

type MarkedWidget = Pick<Sample, 'widget' | 'isUnused'>

/** Marks a widget that no page uses: `[unplaced(TabBar), { … }]`. */
export const unused = (widget: Component): MarkedWidget => ({ widget, isUnused: true })

type SampleRow = [
  widget: Component | MarkedWidget,
  attributes?: Record<string, unknown>,
  note?: string,
  messages?: Record<string, Record<string, unknown>>,
]

/**
 * Returns a family of samples, each with a widget, its attributes, a note and its messages:
 * `export default family('按钮', [[BoxBtn, { content: '提交' }, '通栏'], …])`.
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
