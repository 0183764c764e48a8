// The styles of the desktop's forms turn round by themselves. Servers may still name this module, so it exists.
export {};
