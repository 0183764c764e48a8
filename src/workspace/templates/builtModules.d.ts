// The build writes these modules.

/** Registers a template, precompiled. */
declare module '*.vqtpl';

/** Lets the app load the templates of a module id when they are asked for. */
declare module 'templates-on-demand:*';

/** Registers all templates of a module id. Only tests want them all. */
declare module 'templates:*';

/** Starts the template engine with its compiler. */
declare module 'template-compiler' {
  const startCompiler: () => typeof Handlebars;
  export default startCompiler;
}
