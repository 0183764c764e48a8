import { byId } from '../toolkit/base/componentTable';

/** The header has the title of the workspace on show in a component with this id. */
export const workspaceTitleId = 'wstitle';

export function drawWorkspaceTitle(title = ''): HTMLElement {
  const element = document.createElement('div');
  element.className = 'workspacetitle';
  element.textContent = title;
  return element;
}

/** Some headers have no place for the title. */
export function showWorkspaceTitle(title = ''): void {
  byId(workspaceTitleId)?.update(drawWorkspaceTitle(title.toUpperCase()));
}
