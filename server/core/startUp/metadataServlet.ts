import type { Context } from '../marketplace';
import { forSignedOn } from '../sessions/signedOn';
import { script } from '../transport/answer';
import { firstPageLink, page } from '../transport/page';
import { untidy } from '../transport/untidy';
import { initScript } from './init';
import { preferencesScript, type Settings } from './preferences';
import { textsScript } from './texts';

/** The name of the user is the one setting that a person has written, so the server writes it as it writes answers. */
function writtenSettings({ settings, options }: Context): Settings {
  const { setLoggedInUserName } = settings;
  return { ...settings, ...untidy({ setLoggedInUserName }, options.untidy ?? []) };
}

const scripts = new Map<string | undefined, (context: Context) => string>([
  ['PREFERENCES', (context) => preferencesScript(writtenSettings(context))],
  ['INIT', initScript],
  ['JSRBL', textsScript],
]);

/** Serves the three scripts that the app runs at its start. */
export const metadataServlet = forSignedOn(
  ({ fields }, context) => {
    const text = scripts.get(fields.module);
    if (text) return script(text(context));
    return { ...script('// There is no such module.'), status: 404 };
  },
  page('Please sign on', firstPageLink),
);
