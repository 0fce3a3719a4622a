// It comes without types.
declare module '@vant/touch-emulator'
