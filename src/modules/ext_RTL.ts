// The desktop's styles turn round by themselves. Servers may still name this module, so it exists.
export {};
