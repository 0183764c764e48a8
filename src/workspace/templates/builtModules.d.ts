// The build creates these modules.

/** Registers a precompiled template. */
declare module '*.vqtpl';

/** Lets the app load the templates of a module id when they are needed. */
declare module 'templates-on-demand:*';

/** Registers all templates of a module id. Only tests use this. */
declare module 'templates:*';

/** Starts the template engine with its compiler. */
declare module 'template-compiler' {
  const startCompiler: () => typeof Handlebars;
  export default startCompiler;
}
