/*
 * Draws the cards of the workspaces that can be edited or removed, and remembers on the page which
 * one is being edited. The mark is a class on the card, with the version beside it as an
 * attribute: markEdited sets both and editedWorkspace reads them back for a save. Redrawing the
 * cards therefore loses the mark. What editing and removing do is left to the actions passed in.
 */
import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { htmlDecode } from '#core/values/texts';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { drawTemplate } from '#kit/views/drawTemplate';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import { removeSlots } from '../columns/columns';
import './workspaceCards.css';

interface CardActions {
  edit(workspaceId: string): void;
  remove(workspaceId: string): void;
}

const slideTime = 600;

/**
 * The id stands on the icon within the card; an empty set gives undefined.
 */
const workspaceIdOf = (card: JQuery): string | undefined =>
  card.find('.dyv-ws-icon').attr('data-workspace-id');

const cards = () => $('.dyv-ws-cards');

/** Returns the fields that tell the server which workspace a save replaces, if any, and in which version. */
export function editedWorkspace() {
  const card = cards().filter('.edit-mode');
  const WORKSPACE_ID = workspaceIdOf(card);
  return WORKSPACE_ID ? { WORKSPACE_ID, VERSION: card.attr('data-version') } : undefined;
}

/**
 * Compares the ids as strings, so they need no escaping for a selector.
 */
const cardOf = (workspaceId?: string): JQuery =>
  cards().filter((_, card) => workspaceIdOf($(card)) === workspaceId);

/** From now on, a save replaces this workspace. Without one, it adds a new one. */
export function markEdited(workspace?: WorkspaceDefinition | null): void {
  // The old mark goes first, because editedWorkspace expects a single marked card.
  cards().removeClass('edit-mode');
  if (!workspace) return;
  // With null, jQuery removes the attribute. With undefined it would only read it, and an earlier
  // version would stay on the card.
  const { WORKSPACE_ID, VERSION = null } = workspace;
  cardOf(WORKSPACE_ID).addClass('edit-mode').attr('data-version', VERSION);
}

export const removeCard = (workspaceId: string): JQuery => cardOf(workspaceId).remove();

function askToRemove(remove: () => void): void {
  const [first, second] = ['LBL_DELETE_MSG1', 'LBL_DELETE_MSG2'].map(VRB.getFWBundleValue);
  const question = {
    dialogType: 'USERDEFINED',
    dialogStyle: 'YES_NO',
    title: frameworkText('LBL_CONFIRMATION'),
    message: `${first}&nbsp;${second}`,
  };
  showDialog(question, remove);
}

/** Shows the workspaces that users have made. They cannot change those of the system. */
export function drawCards(workspaces: WorkspaceDefinition[], { edit, remove }: CardActions): void {
  // Only an explicit "N" counts, so a workspace without the indicator gets no card.
  const context = {
    workspaces: workspaces
      .filter(({ SYSTEM_WORKSPACE_IND }) => SYSTEM_WORKSPACE_IND === 'N')
      .map(({ WORKSPACE_ID, WORKSPACE_DISPLAY_NM }) => ({
        WORKSPACE_ID,
        WORKSPACE_DISPLAY_NM: htmlDecode(WORKSPACE_DISPLAY_NM),
      })),
    editLabel: frameworkText('LBL_EDIT'),
    deleteLabel: frameworkText('LBL_DELETE'),
  };
  drawTemplate('dyv/workspaceCards.vqtpl', context, (markup) => {
    const strip = partWithId('dyv-workspace-container');
    strip.find('.dyv-ws-container-inner').empty().append(markup);
    const onCard = (itemId: string, act: (workspaceId: string) => void) =>
      listen(pageOwner, strip.find(`[data-item-id="${itemId}"]`), 'click', ({ currentTarget }) => {
        act(workspaceIdOf($(currentTarget).closest('.dyv-ws-cards')) ?? '');
      });
    // Removing waits for the answer to a question, while editing starts at once.
    onCard('dyv-delete-ws', (workspaceId) => askToRemove(() => remove(workspaceId)));
    onCard('dyv-update-ws', edit);
    // These buttons are looked up in the whole page, not just in the new markup, so handlers from
    // an earlier drawing are taken off before new ones are added.
    listen(pageOwner, $('[data-item-id="dyv-toggle"]').off('click'), 'click', () => {
      // Quick taps would otherwise queue up their animations.
      strip.stop(true).slideToggle(slideTime);
    });
    listen(pageOwner, $('[data-item-id="dyv-clear"]').off('click'), 'click', removeSlots);
  });
}
