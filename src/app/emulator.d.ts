// The package has no types.
declare module '@vant/touch-emulator'
