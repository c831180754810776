// The client's colours. Stylesheets use them as variables, such as `var(--blue)`.
export const colours = {
  blue: '#13b2ff',
  /** for text that can be tapped: `blue` is too light to read on white */
  link: '#0a84c6',
  ink: '#291a1c',
  grey: '#7d7d7d',
  pale: '#a8b0bd',
  line: '#eeeeee',
  ground: '#f6f6f6',
  red: '#fa4e4e',
  orange: '#ffa800',
  green: '#3dc26c',
  white: '#fff',
  slate: '#596a7e',
  navy: '#23394d',
  /** the background of selected items and of groups */
  tint: '#e5f8ff',
}

/** Defines a CSS variable for each colour, such as `--blue`. Call it before anything is rendered. */
export function installColours(): void {
  for (const [name, colour] of Object.entries(colours))
    document.documentElement.style.setProperty(`--${name}`, colour)
}
