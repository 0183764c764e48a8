import { frameworkText } from '#core/texts/frameworkText';
import { createIconButton } from '../../../toolkit/base/iconButton';
import { createPicture } from '../../../toolkit/base/picture';
import { setTip } from '../../../toolkit/tips/setTip';
import type { StoreWidget } from '../../storeTypes';
import './widgetCard.css';

/** The tools of a card. Each is a button with this value in `data-tool`. */
export type CardTool = 'quorvelAdd' | 'quorvelRemove' | 'quorvelMove' | 'quorvelHelp';

function createTool(id: CardTool, name: string, hasTip = false): HTMLButtonElement {
  const button = createIconButton(`x-tool x-tool-${id}`, '', hasTip ? name : '');
  button.ariaLabel = name;
  button.dataset.tool = id;
  return button;
}

function drawCard(
  { WIDGET_ID, WIDGET_NAME = WIDGET_ID, SHORT_DESC = '' }: StoreWidget,
  tip: string | undefined,
  tools: HTMLButtonElement[],
): HTMLElement {
  const card = document.createElement('div');
  const heading = document.createElement('h4');
  const text = document.createElement('p');
  card.className = 'template-wrap vq-store-card';
  card.append(heading, ...tools, createPicture('vq-store-picture'), text);
  heading.textContent = WIDGET_NAME;
  text.textContent = SHORT_DESC;
  setTip(card, tip);
  return card;
}

/** Makes the card of a widget that the user can choose. */
export const offeredCard = (widget: StoreWidget): HTMLElement =>
  drawCard(widget, widget.SHORT_DESC, [
    createTool('quorvelAdd', frameworkText('LBL_ADD', 'Add'), true),
    createTool('quorvelHelp', frameworkText('HELP_APP_TOOL', 'Help'), true),
  ]);

/** Makes the card of a widget that the user has chosen. The editor shows it, and handles its tools. */
export const chosenCard = (widget: StoreWidget): HTMLElement =>
  drawCard(widget, widget.WIDGET_NAME, [
    createTool('quorvelRemove', frameworkText('LBL_REMOVE', 'Remove')),
    createTool('quorvelHelp', frameworkText('HELP_APP_TOOL', 'Help')),
    createTool('quorvelMove', frameworkText('LBL_MOVE', 'Move')),
  ]);

/** Returns the tool on which an event happened. */
export const toolOf = ({ target }: Event): CardTool | undefined =>
  (target as Element).closest<HTMLElement>('[data-tool]')?.dataset.tool as CardTool | undefined;
