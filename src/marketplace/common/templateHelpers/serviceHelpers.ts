import { loadWithCompiler } from '#workspace/templates/engine';

// The screens of services bring these along. Only a template of the server can call them anywhere else.
loadWithCompiler(async () => {
  await import('../../services/templateHelpers/helpers');
});
