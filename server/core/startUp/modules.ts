import { readdirSync } from 'node:fs';
import path from 'node:path';
import type { Workspace } from '../../builders/workspaces';
import { projectPath } from '../../project';

/** Returns the ids of the modules in the app's package. */
export const packageModules = () =>
  readdirSync(projectPath('src', 'modules'))
    .filter((file) => file.endsWith('.ts'))
    .map((file) => path.basename(file, '.ts'));

/** The app requests a module for each workspace, and most have none in the package. */
export function emptyModules(workspaces: Workspace[]): Map<string, string> {
  const packaged = packageModules();
  const ids = workspaces.map(({ WORKSPACE_ID }) => `WSPACE_${WORKSPACE_ID}`);
  return new Map(ids.filter((id) => !packaged.includes(id)).map((id) => [id, '']));
}
