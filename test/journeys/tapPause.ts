/** The app takes two taps at one place for a double one, and leaves out the second, unless so many milliseconds pass. */
export const tapPause = 450;
