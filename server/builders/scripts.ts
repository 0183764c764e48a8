import { readFileSync } from 'node:fs';
import { projectPath } from '../project';

/**
 * Reads the file `ID.js` of a feature as one of its modules. It runs in the app, not on the server. All scripts of a
 * page share their global names, so each gets a function around it, and keeps in `market` what others use.
 */
export function serverScript(feature: string, moduleId: string): Record<string, string> {
  const file = projectPath('server', 'features', feature, `${moduleId}.js`);
  return { [moduleId]: `(() => {${readFileSync(file, 'utf8')}})();` };
}
