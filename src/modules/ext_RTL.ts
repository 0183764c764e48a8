// The desktop's styles fit both directions of text. Servers may still name this module, so it exists.
export {};
