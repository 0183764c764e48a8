import type { Texts } from '../feature';
import type { Context } from '../marketplace';
import { merge } from '../merge';
import { scriptValue } from '../transport/answer';

type Speech = Pick<Context, 'translations' | 'settings'>;

const translationFor = ({ translations, settings }: Speech) =>
  translations.get(String(settings.setPrimaryLang));

/** Returns the texts of all bundles in the user's language, and what it lacks in English. */
export function textsFor(context: Pick<Context, 'texts' | keyof Speech>): Texts {
  const { server, ...translation } = translationFor(context) ?? {};
  return merge(context.texts, translation);
}

export const textsScript = (context: Context) =>
  Object.entries(textsFor(context))
    .map(([bundle, entries]) => {
      const key = bundle === 'framework' ? 'VRB.getFWBundleKey()' : scriptValue(bundle);
      return `VRB.addBundle(${key}, ${scriptValue(entries)});`;
    })
    .join('\n');

/** Returns what the server writes itself in the user's language. A contract's number or a date stands there as "{0}". */
export function inUserLanguage(text: string, context: Speech): string {
  const [named = ''] = /CN-[\d-]+|\d+[/-]\d+[/-]\d+/.exec(text) ?? [];
  const key = named ? text.replace(named, '{0}') : text;
  return translationFor(context)?.server?.[key]?.replace('{0}', named) ?? text;
}
