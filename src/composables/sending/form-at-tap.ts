/** The user's action, as messages name it: 是否继续提交？ */
type SubmitWord = '提交' | '保存' | '审批'

/** A form as it was when the user confirmed it. Everything that follows is compared with this one reading. */
export interface FormAtTap {
  /** what the user has confirmed, as JSON */
  text: string
  act: SubmitWord
  /** Returns the validation error, or a message if the form has changed since. Returns undefined if it can be sent. */
  findError: () => string | undefined
}

/**
 * Reads a form. Call this function when the user taps the button, before anything else. If a dialog shows the amount,
 * call it when the user confirms the dialog.
 *
 * `read` has to return everything that the user confirms: their entries, and the amounts, terms and people on the
 * screen. Leave out what the form doesn't show. `validate` returns the validation error, and `act` is the user's
 * action.
 */
export function readForm(
  read: () => unknown,
  { validate, act = '提交' }: { validate?: () => string | undefined; act?: SubmitWord } = {},
): FormAtTap {
  const text = JSON.stringify(read())
  return {
    text,
    act,
    findError: () =>
      validate?.() ?? (JSON.stringify(read()) === text ? undefined : `表单内容已更新，请核对后${act}`),
  }
}
