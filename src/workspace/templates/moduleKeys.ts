import { needs } from '#core/needs';

/** These modules know how to load the templates that have not come with their code. */
export const templateModuleKeys = (): string[] => [
  `${needs.systemPreferences.getFramework()}_UITEMPLATES`,
  'IMPL_COMPILED_TEMPLATE',
];
