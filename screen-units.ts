// Turns the px of styles into units of a screen 750 wide. Only `:root`, where the unit itself is defined, and
// media queries speak of a browser's pixels. Ready-made controls are drawn for a screen 375 wide: theirs count double.
import type { AcceptedPlugin, Rule } from 'postcss'

const length = /(?<![\w.#-])(-?\d*\.?\d+)px\b/g

export function screenUnits(): AcceptedPlugin {
  return {
    postcssPlugin: 'screen-units',
    Declaration(declaration) {
      if (!declaration.value.includes('px') || (declaration.parent as Rule).selector === ':root') return
      const scale = declaration.source?.input.file?.includes('node_modules') ? 50 : 100
      declaration.value = declaration.value.replace(length, (_, text: string) => {
        const number = Number(text)
        // The thinnest line keeps at least one pixel of the screen.
        if (Math.abs(number) === 1) return number > 0 ? 'var(--hair)' : 'calc(-1 * var(--hair))'
        return `${number / scale}rem`
      })
    },
  }
}
