import type { Context } from '../marketplace';
import { forSignedOn } from '../sessions/signedOn';
import { script } from '../transport/answer';
import { firstPageLink, page } from '../transport/page';
import { initScript } from './init';
import { preferencesScript } from './preferences';
import { textsScript } from './texts';

const scripts = new Map<string | undefined, (context: Context) => string>([
  ['PREFERENCES', ({ settings }) => preferencesScript(settings)],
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
