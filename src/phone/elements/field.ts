// The common behaviour of text inputs and text areas.
import {
  computed,
  getCurrentInstance,
  inject,
  nextTick,
  onMounted,
  watch,
  type InjectionKey,
  type Ref,
} from 'vue'
import { plainAmount, removeInvisible, searchWords, toHalfWidth } from '#domain/typed-texts'
import { isOn, type Booleanish } from '../flag'
import './field.css'
import { afterTap, beforeTap, refocus } from './touch'

export interface FieldProps {
  /**
   * which keyboard the phone shows; the text isn't validated.
   * - "password" also hides what the user types. For the sign-in password, set `autocomplete` too.
   * - "number" and "tel" convert full-width characters and remove spaces: "１２ 。５" becomes "12.5".
   * - "number" also converts amounts with `plainAmount`. The field shows the result once the user leaves it.
   */
  kind?: 'text' | 'tel' | 'number' | 'password' | 'email' | 'date'
  value?: unknown
  /** the value if the page binds it with `v-model`; `value` is then ignored */
  modelValue?: unknown
  placeholder?: string
  placeholderColor?: string
  /** gives the field the focus when the field appears, or when `focus` becomes true later */
  focus?: Booleanish
  disabled?: Booleanish
  maxlength?: number | string
  /**
   * "search" labels the Enter key of the phone's keyboard as a search key, which also closes the keyboard. The page gets
   * the text from `searchWords`.
   */
  returnKey?: string
}

export interface FieldEvents {
  /** at each edit by the user, but not while they compose a Chinese word */
  input: [{ value: string }]
  'update:modelValue': [value: string]
  /** after an edit, when the user leaves the field or presses Enter in a text input */
  change: [{ value: string }]
  /** when the user presses Enter in a text input, even without an edit */
  return: [{ value: string }]
  focus: []
  /** when the user leaves the field. If they leave it by a tap, the tap's handlers run first. */
  blur: []
}

/** The name of a field for screen readers, provided by the field's form row. */
export const fieldName: InjectionKey<() => string> = Symbol('fieldName')

/**
 * The `autocomplete` of password fields, except those for the sign-in password. Browsers ignore "off" there: they fill
 * in the sign-in password, and offer to save the new one in its place. They do neither for a "one-time-code". Firefox
 * doesn't know this value, but leaves a "new-password" empty.
 */
export const secretAutocomplete =
  Object.assign(document.createElement('input'), { autocomplete: 'one-time-code' }).autocomplete ||
  'new-password'

type Field = HTMLInputElement | HTMLTextAreaElement
type Emit = <E extends keyof FieldEvents>(event: E, ...detail: FieldEvents[E]) => void

const text = (value: unknown): string => (value === undefined || value === null ? '' : String(value))

/**
 * Implements the common props and events of text inputs and text areas. `field` is the ref of the `<input>` or
 * `<textarea>`. Don't bind the `value` of this element: `useField` sets it.
 *
 * If the page changes the text while the user types, the field shows the page's text and keeps the cursor in its place.
 */
export function useField(field: Readonly<Ref<Field | null>>, props: FieldProps, emit: Emit) {
  const instance = getCurrentInstance()
  const isPassed = (name: string) => name in (instance?.vnode.props ?? {})
  const boundValue = () => (isPassed('modelValue') ? props.modelValue : props.value)
  const disabled = computed(() => isOn(props.disabled))
  const name = inject(fieldName, undefined)
  let composing = false
  let edited = false

  /** Returns the field's text as the page gets it. */
  function valueIn({ value }: Field): string {
    if (props.returnKey === 'search') return searchWords(value)
    return props.kind === 'number' ? plainAmount(value) : value
  }

  /** Replaces the field's text, and keeps the cursor in its place. */
  function setText(element: Field, next: string): void {
    const shown = element.value
    if (shown === next) return
    const caret = element.selectionEnd ?? shown.length
    element.value = next
    if (document.activeElement !== element) return
    const position = next.startsWith(shown.slice(0, caret))
      ? caret
      : Math.max(0, next.length - (shown.length - caret))
    element.setSelectionRange(position, position)
  }

  function show(): void {
    if (!field.value || composing || !(isPassed('value') || isPassed('modelValue'))) return
    const next = text(boundValue())
    // While the user types "1,234.50", don't replace it by the page's "1234.50".
    if (next !== valueIn(field.value)) setText(field.value, next)
  }

  /**
   * Removes invisible characters. In a number, also removes spaces, because some number keypads have a space key, and
   * converts full-width characters. Leaves passwords as they are.
   */
  function clean(typed: string): string {
    if (props.kind === 'password') return typed
    const visible = removeInvisible(typed)
    return props.kind === 'number' || props.kind === 'tel' ? toHalfWidth(visible).replace(/\s/g, '') : visible
  }

  function commit(): void {
    if (!edited || !field.value) return
    edited = false
    emit('change', { value: valueIn(field.value) })
  }

  async function onInput(event?: Event): Promise<void> {
    if (composing || (event as InputEvent | undefined)?.isComposing || !field.value) return
    edited = true
    setText(field.value, clean(field.value.value))
    const value = valueIn(field.value)
    emit('update:modelValue', value)
    emit('input', { value })
    // Without a listener, `value` is only the initial text: keep what the user has typed.
    if (!isPassed('onInput') && !isPassed('onUpdate:modelValue')) return
    await nextTick()
    show()
  }

  watch(boundValue, show, { flush: 'post' })
  watch(
    () => isOn(props.focus),
    (on) => on && field.value?.focus({ preventScroll: true }),
    { flush: 'post' },
  )
  onMounted(() => {
    show()
    if (isOn(props.focus)) field.value?.focus({ preventScroll: true })
  })

  const on = {
    input: onInput,
    // Some password managers send only a 'change' event. After an edit by the user, 'input' has come first.
    change: (event: Event) => event.isTrusted || void onInput(),
    compositionstart: () => (composing = true),
    compositionend: () => {
      composing = false
      void onInput()
    },
    keydown(event: KeyboardEvent) {
      if (
        event.key !== 'Enter' ||
        event.isComposing ||
        // In Safari, `isComposing` is already false when Enter ends the input of a Chinese word, but `keyCode` is 229.
        event.keyCode === 229 ||
        !field.value ||
        field.value instanceof HTMLTextAreaElement
      )
        return
      commit()
      emit('return', { value: valueIn(field.value) })
      // Closes the phone's keyboard, which would cover the search results.
      if (props.returnKey === 'search') refocus(field.value)
    },
    focus: () => emit('focus'),
    blur() {
      if (field.value) setText(field.value, valueIn(field.value))
      // If the user leaves the field by tapping a button, emit 'change' right before the button's handler runs. If
      // 'change' came earlier, it could make the page busy, and the tap would be ignored.
      beforeTap(commit)
      // Emit 'blur' after the tap's handlers: on 'blur' the page may hide the icon that was tapped.
      afterTap(() => emit('blur'))
    },
    // A field may be part of a larger button. A tap on the field presses the button only if the field is disabled.
    click: (event: Event) => disabled.value || event.stopPropagation(),
  }

  const keyboards = {
    tel: 'tel',
    number: 'decimal',
    email: 'email',
    text: 'text',
    password: 'text',
    date: 'text',
  } as const
  const attributes = computed(() => ({
    'aria-label': name?.(),
    placeholder: props.placeholder,
    maxlength: props.maxlength,
    readonly: disabled.value,
    tabindex: disabled.value ? -1 : undefined,
    inputmode: keyboards[props.kind ?? 'text'],
    enterkeyhint: props.returnKey === 'search' ? ('search' as const) : undefined,
    autocomplete: props.kind === 'password' ? secretAutocomplete : 'off',
    autocapitalize: 'off',
    // iPhones would replace names by similar words.
    autocorrect: 'off',
    spellcheck: false,
    style: props.placeholderColor ? { '--placeholder': props.placeholderColor } : undefined,
  }))

  return {
    /** for the element's `v-on` */
    on,
    /** for the element's `v-bind` */
    attributes,
  }
}
