/*
 * Answers a signed-on user's request for one of the app's start-up scripts: the `module` field
 * picks a builder from a table, and the builder makes the text from the marketplace.
 */
import { type Answer, script } from '../answer';
import type { Marketplace } from '../marketplace';
import { firstPageLink, page } from '../pages/page';
import type { SampleRequest } from '../request';
import { initScript } from './init';
import { preferencesScript } from './preferences';
import { textsScript } from './texts';

const scripts = new Map<string | undefined, (marketplace: Marketplace) => string>([
  [
    'PREFERENCES',
    ({ settings, changedPreferences }) =>
      preferencesScript({
        ...settings,
        setPrimaryLang: changedPreferences.get('LANGUAGE') ?? settings.setPrimaryLang,
      }),
  ],
  ['INIT', initScript],
  ['JSRBL', textsScript],
]);

export function metadataServlet(request: SampleRequest, marketplace: Marketplace): Answer {
  if (!marketplace.sessions.isSignedOn(request)) return page('Please sign on', firstPageLink);
  const text = scripts.get(request.fields.module);
  if (text) return script(text(marketplace));
  // The body is a script comment, so a page that runs this answer in spite of its status does
  // nothing.
  return { ...script('// There is no such module.'), status: 404 };
}
