import { displayTime } from '../indiaTime';
import type { Context } from '../marketplace';
import type { Session } from '../sessions/sessions';
import { forSignedOn } from '../sessions/signedOn';
import { script } from '../transport/answer';
import { signOnFirst } from '../transport/page';
import { isForPartOfPage } from '../transport/request';
import { untidy } from '../transport/untidy';
import { inUserFormat } from './formats';
import { initScript } from './init';
import { preferencesScript, type Settings } from './preferences';
import { textsScript } from './texts';

/** The name of the user is the one setting that a person has written, so the server writes it as it writes answers. */
function writtenSettings(context: Context, { csrfToken }: Session): Settings {
  const { settings, nextSettings, options, now } = context;
  Object.assign(settings, nextSettings);
  const { setLoggedInUserName } = settings;
  return {
    ...settings,
    ...untidy({ setLoggedInUserName }, options.untidy ?? []),
    setLastLoginDateTime: inUserFormat(displayTime(now()), settings),
    setCSRFUniqueId: csrfToken,
  };
}

const scripts = new Map<string | undefined, (context: Context, session: Session) => string>([
  ['PREFERENCES', (context, session) => preferencesScript(writtenSettings(context, session))],
  ['INIT', initScript],
  ['JSRBL', textsScript],
]);

/**
 * Serves the three scripts that the app runs at its start. The app loads them as text. A page can't have them as its
 * scripts, or one of another site could read the session's token.
 */
export const metadataServlet = forSignedOn((request, context, session) => {
  const text = isForPartOfPage(request) ? undefined : scripts.get(request.fields.module);
  if (text) return script(text(context, session));
  return { ...script('// There is no such module.'), status: 404 };
}, signOnFirst);
