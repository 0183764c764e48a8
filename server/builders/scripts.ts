import { readFileSync } from 'node:fs';
import { projectPath } from '../project';

/** Reads the file `ID.js` of a feature as one of its modules. It runs in the app, not on the server. */
export const serverScript = (feature: string, moduleId: string): Record<string, string> => ({
  [moduleId]: readFileSync(projectPath('server', 'features', feature, `${moduleId}.js`), 'utf8'),
});
