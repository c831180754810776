// The colours of the house. Styles know each one as a variable: `var(--blue)`.
export const colours = {
  blue: '#13b2ff',
  /** for words that are tapped: the blue itself is too light to be read on white */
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
  /** behind what is chosen or belongs together */
  tint: '#e5f8ff',
}

/** Must be done before anything is drawn. */
export function installColours(): void {
  for (const [name, colour] of Object.entries(colours))
    document.documentElement.style.setProperty(`--${name}`, colour)
}
