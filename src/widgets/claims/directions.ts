// The direction of a trip, by its code: there, back or in between.
const pictures: Record<string, string | undefined> = { '1': 'forth', '2': 'back', '3': 'transfer' }

/** Its picture: "s" for a corner of a row, "b" for a badge. */
export const directionPicture = (tripDir: string, size: 's' | 'b'): string | undefined =>
  pictures[tripDir] && `assets:${pictures[tripDir]}_${size}.png`
