import { scriptValue } from '../transport/answer';
import standard from './settings.json';

/** Settings go by the name of their setter in the app. */
export type Settings = Record<string, unknown>;

export const standardSettings: Settings = { ...standard.system, ...standard.user };

/** Only the page knows which holder takes a setting that is not among the standard ones. */
function holderOf(setter: string): string {
  if (Object.hasOwn(standard.system, setter)) return 's';
  if (Object.hasOwn(standard.user, setter)) return 'p';
  return `(s.${setter} ? s : p)`;
}

export const preferencesScript = (settings: Settings) =>
  [
    '(function (s, p) {',
    ...Object.entries(settings).map(
      ([setter, value]) => `  ${holderOf(setter)}.${setter}(${scriptValue(value)});`,
    ),
    '}(vq.systempreferences, vq.preferences));',
  ].join('\n');
