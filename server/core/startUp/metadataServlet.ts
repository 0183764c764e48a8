import { displayTime } from '../indiaTime';
import type { Context } from '../marketplace';
import { forSignedOn } from '../sessions/signedOn';
import { script } from '../transport/answer';
import { firstPageLink, page } from '../transport/page';
import { untidy } from '../transport/untidy';
import { inUserFormat } from './formats';
import { initScript } from './init';
import { preferencesScript, type Settings } from './preferences';
import { textsScript } from './texts';

/** The name of the user is the one setting that a person has written, so the server writes it as it writes answers. */
function writtenSettings({ settings, nextSettings, options, now }: Context): Settings {
  Object.assign(settings, nextSettings);
  const { setLoggedInUserName } = settings;
  return {
    ...settings,
    ...untidy({ setLoggedInUserName }, options.untidy ?? []),
    setLastLoginDateTime: inUserFormat(displayTime(now()), settings),
  };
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
