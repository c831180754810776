// What a line and a text area have in common: the page decides what they show.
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
import { isOn, type Booleanish } from '../flag'
import './field.css'
import { afterTap, beforeTap } from './touch'

export interface FieldProps {
  /** chooses the keyboard only; the text comes as it was typed */
  kind?: 'text' | 'tel' | 'number' | 'password' | 'email' | 'date'
  value?: unknown
  /** the same by `v-model` */
  modelValue?: unknown
  placeholder?: string
  placeholderColor?: string
  focus?: Booleanish
  disabled?: Booleanish
  maxlength?: number | string
  returnKey?: string
}

export interface FieldEvents {
  input: [{ value: string }]
  'update:modelValue': [value: string]
  change: [{ value: string }]
  return: [{ value: string }]
  focus: []
  blur: []
}

/** What a field is called where the row that holds it says so. Its prompt tells only what to write. */
export const fieldName: InjectionKey<() => string> = Symbol('fieldName')

type Field = HTMLInputElement | HTMLTextAreaElement
type Emit = <E extends keyof FieldEvents>(event: E, ...detail: FieldEvents[E]) => void

const text = (value: unknown): string => (value === undefined || value === null ? '' : String(value))

export function useField(field: Readonly<Ref<Field | null>>, props: FieldProps, emit: Emit) {
  const instance = getCurrentInstance()
  const given = (name: string) => name in (instance?.vnode.props ?? {})
  const bound = () => (given('modelValue') ? props.modelValue : props.value)
  const disabled = computed(() => isOn(props.disabled))
  const name = inject(fieldName, undefined)
  let composing = false
  let edited = false

  function show(): void {
    const element = field.value
    if (!element || composing || !(given('value') || given('modelValue'))) return
    const next = text(bound())
    const shown = element.value
    if (shown === next) return
    const caret = element.selectionEnd ?? shown.length
    element.value = next
    if (document.activeElement !== element) return
    const kept = next.startsWith(shown.slice(0, caret))
      ? caret
      : Math.max(0, next.length - (shown.length - caret))
    element.setSelectionRange(kept, kept)
  }

  function commit(): void {
    if (!edited || !field.value) return
    edited = false
    emit('change', { value: field.value.value })
  }

  async function onInput(event?: Event): Promise<void> {
    if (composing || (event as InputEvent | undefined)?.isComposing || !field.value) return
    edited = true
    const { value } = field.value
    emit('update:modelValue', value)
    emit('input', { value })
    // What the page has refused or changed shows at once. One that only hears of the finished text refuses nothing.
    if (!given('onInput') && !given('onUpdate:modelValue')) return
    await nextTick()
    show()
  }

  watch(bound, show, { flush: 'post' })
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
    compositionstart: () => (composing = true),
    compositionend: () => {
      composing = false
      void onInput()
    },
    keydown(event: KeyboardEvent) {
      if (
        event.key !== 'Enter' ||
        event.isComposing ||
        // Safari ends the composing first, and then tells of the key that ended it.
        event.keyCode === 229 ||
        !field.value ||
        field.value instanceof HTMLTextAreaElement
      )
        return
      commit()
      emit('return', { value: field.value.value })
    },
    focus: () => emit('focus'),
    blur() {
      // A search that begins now makes the phone busy: the tap that has left the field is still taken, and finds
      // the text told.
      beforeTap(commit)
      // A clear icon that shows only while the field is focused still gets its tap.
      afterTap(() => emit('blur'))
    },
    // A field is no part of the button that it lies in, unless it is only there to be read.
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
    autocomplete: 'off',
    autocapitalize: 'off',
    spellcheck: false,
    style: props.placeholderColor ? { '--placeholder': props.placeholderColor } : undefined,
  }))

  return { on, attributes }
}
