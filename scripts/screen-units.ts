// In our styles the screen is 750px wide. This plugin converts these px to multiples of `--rem`, so that styles fit every
// screen. In `:root`, where `base.css` defines `--rem`, and in media queries, px are the browser's own. Styles of
// libraries are made for a screen 375px wide, so their px count double.
import type { AcceptedPlugin, Rule } from 'postcss'

const length = /(?<![\w.#-])(-?\d*\.?\d+)px\b/g

/** Creates the PostCSS plugin. */
export function screenUnits(): AcceptedPlugin {
  return {
    postcssPlugin: 'screen-units',
    Declaration(declaration) {
      if (!declaration.value.includes('px') || (declaration.parent as Rule).selector === ':root') return
      const scale = declaration.source?.input.file?.includes('node_modules') ? 50 : 100
      declaration.value = declaration.value.replace(length, (_, text: string) => {
        const number = Number(text)
        // 1px stands for the thinnest line that the screen can show. `base.css` defines its width.
        if (Math.abs(number) === 1) return number > 0 ? 'var(--hair)' : 'calc(-1 * var(--hair))'
        return `calc(${number / scale} * var(--rem))`
      })
    },
  }
}
