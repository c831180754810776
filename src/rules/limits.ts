// What the client lets through and the server takes.

/** of one record or claim, and of one upload */
export const mostPictures = 20
/** characters of an approver's opinion */
export const longestOpinion = 200
