/** Resolves after the next frame has been rendered. Await it before work that would delay that frame. */
export const afterFrame = () => new Promise<void>((run) => requestAnimationFrame(() => setTimeout(run)))
