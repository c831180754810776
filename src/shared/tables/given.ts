/** A value in a page's address: it is written as text, and read as text. */
export type Given = string | number

/** What the pages of loans, claims and trips are opened with, and so their composables. */
export interface ApplicationGiven {
  no: Given
  /** 0 has it to decide, 1 has decided; nothing for who has applied */
  role?: '0' | '1'
  /** msg only reads; done comes from the result page of the form */
  from?: 'msg' | 'done'
  /** the task of who has it to decide, and the place of its row in his list */
  taskId?: Given
  index?: Given
  type?: FormGiven['type']
  status?: Given
}

/** What their forms are opened with: `edit` fills them in with a rejected application, from a list or its own page. */
export interface FormGiven {
  edit?: '1'
  type?: 'list' | 'detail'
}

/** The tab that a host begins with. */
export type TabGiven = `tab${number}`
