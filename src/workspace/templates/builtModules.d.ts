// The build writes these modules.

/** Registers the precompiled templates of a module id. */
declare module 'templates:*';

/** Starts the template engine with its compiler. */
declare module 'template-compiler' {
  const startCompiler: () => typeof Handlebars;
  export default startCompiler;
}
