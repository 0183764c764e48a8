import { byId } from '../toolkit/base/componentTable';

/** The id of the component in the header with the title of the workspace on show. */
export const workspaceTitleId = 'wstitle';

export function drawWorkspaceTitle(title = ''): HTMLElement {
  const element = document.createElement('div');
  element.className = 'workspacetitle';
  element.textContent = title;
  return element;
}

/** Shows the title of the workspace. Some headers have no component for it. */
export function showWorkspaceTitle(title = ''): void {
  byId(workspaceTitleId)?.update(drawWorkspaceTitle(title.toUpperCase()));
}
