/** The build writes these modules: each registers the precompiled templates of its id. */
declare module 'templates:*';
