// What the gallery shows. A file `*.samples.ts` beside the widgets tells one family of them.
import type { Component } from 'vue'

export interface Sample {
  widget: Component
  attributes: Record<string, unknown>
  note?: string
  /** messages that the widget takes, by name: the gallery has a button for each */
  messages: Record<string, Record<string, unknown>>
}

type Told = [
  widget: Component,
  attributes?: Record<string, unknown>,
  note?: string,
  messages?: Record<string, Record<string, unknown>>,
]

/** `export default family('Buttons', [[BoxBtn, { content: '提交' }, 'a full-width button'], …])` */
export const family = (name: string, told: Told[]): { name: string; samples: Sample[] } => ({
  name,
  samples: told.map(([widget, attributes = {}, note, messages = {}]) => ({
    widget,
    attributes,
    note,
    messages,
  })),
})
