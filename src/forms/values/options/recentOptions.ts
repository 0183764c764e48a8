import type { Option } from './optionList';

/**
 * Returns the options with that of a text first, which is a new one if none has the text. Beyond the limit the
 * last ones go, and 0 is no limit.
 */
export function withRecent(options: readonly Option[], text: string, limit = 0): Option[] {
  const known = options.find(({ rawValue }) => rawValue === text);
  const recent = known ?? { rawKey: text, rawValue: text };
  const all = [recent, ...options.filter((option) => option !== known)];
  return limit > 0 ? all.slice(0, limit) : all;
}
