import { loadWithCompiler } from '#workspace/templates/engine';

// The screens of orders and services bring these along. On any other screen, a server can still name or send a template
// that calls them.
loadWithCompiler(async () => {
  await import('./allHelpers');
});
