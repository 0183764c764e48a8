import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { updateWorkspaceTitle } from '#kit/document/workspaces/workspaceTitle';
import './designer.css';

const title = '[data-item-id="vq-ws-title"]';
const inputs = () => $(`input${title}`);

/** In the designer, the user enters the workspace's name in the title of the page. */
export const nameInput = (): JQuery => inputs().filter(':visible');

export function createNameInput(workspace: JQuery): void {
  if (inputs().length > 0) return;
  // The marketplace's own header has no title.
  if ($(title).length === 0) workspace.prepend('<h1 data-item-id="vq-ws-title"></h1>');
  const placeholder = frameworkText('LBL_ENTER_WORKSPACE_NAME', 'ENTER WORKSPACE NAME HERE!');
  const input = $('<input type="text">')
    .attr({ 'data-item-id': 'vq-ws-title', class: 'vq-ws-title', placeholder })
    .on('focus', () => input.attr('placeholder', ' '))
    .on('blur', () => input.attr('placeholder', placeholder));
  updateWorkspaceTitle(null, input);
  workspace.on('destroyed', () => inputs().remove());
}
