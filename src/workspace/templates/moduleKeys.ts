import { needs } from '#core/needs';

/** These modules load the templates that are not part of the modules with their code. */
export const templateModuleKeys = (): string[] => [
  `${needs.systemPreferences.getFramework()}_UITEMPLATES`,
  'IMPL_COMPILED_TEMPLATE',
];
