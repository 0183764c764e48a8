// The styles of the desktop's forms fit both directions of text. Servers may still name this module, so it exists.
export {};
