// What a line and a text area have in common: the page decides what they show.
import { computed, getCurrentInstance, nextTick, onMounted, watch, type Ref } from 'vue'
import './field.css'
import { afterTap, isOn } from './touch'

export interface FieldProps {
  /** chooses the keyboard only; the text comes as it was typed */
  kind?: 'text' | 'tel' | 'number' | 'password' | 'email' | 'date'
  value?: unknown
  placeholder?: string
  placeholderColor?: string
  focus?: boolean | string
  disabled?: boolean | string
  maxlength?: number | string
  returnKey?: string
}

export interface FieldEvents {
  input: [{ value: string }]
  change: [{ value: string }]
  return: [{ value: string }]
  focus: []
  blur: []
}

type Field = HTMLInputElement | HTMLTextAreaElement
type Emit = <E extends keyof FieldEvents>(event: E, ...detail: FieldEvents[E]) => void

const text = (value: unknown): string => (value === undefined || value === null ? '' : String(value))

export function useField(field: Readonly<Ref<Field | null>>, props: FieldProps, emit: Emit) {
  const instance = getCurrentInstance()
  const given = (name: string) => name in (instance?.vnode.props ?? {})
  const disabled = computed(() => isOn(props.disabled))
  let composing = false
  let edited = false

  function show(): void {
    const element = field.value
    if (!element || composing || !given('value')) return
    const next = text(props.value)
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
    emit('input', { value: field.value.value })
    // What the page has refused or changed shows at once. One that only hears of the finished text refuses nothing.
    if (!given('onInput')) return
    await nextTick()
    show()
  }

  watch(() => props.value, show, { flush: 'post' })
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
      commit()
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
