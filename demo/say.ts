/** Tells whoever runs the demo something in the terminal; tests run with DEMO_QUIET=1. */
export const say = (text: string) => process.env.DEMO_QUIET === '1' || console.log(text)
