import { scriptValue } from '../transport/answer';
import { withMarks } from '../transport/marks';
import settings from './settings.json';

/** The settings, by the names of their setters in the app. */
export type Settings = Record<string, unknown>;

const standard = withMarks(settings);

export const standardSettings: Settings = { ...standard.system, ...standard.user };

/** For a setting that is not among the standard ones, only the page knows the holder. */
function holderOf(setter: string): string {
  if (Object.hasOwn(standard.system, setter)) return 's';
  if (Object.hasOwn(standard.user, setter)) return 'p';
  return `('${setter}' in s ? s : p)`;
}

export const preferencesScript = (settings: Settings) =>
  [
    '(function (s, p) {',
    ...Object.entries(settings).map(
      ([setter, value]) => `  ${holderOf(setter)}.${setter}(${scriptValue(value)});`,
    ),
    '}(vq.systempreferences, vq.preferences));',
  ].join('\n');
