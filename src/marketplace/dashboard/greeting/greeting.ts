/*
 * Prepares the pop-overs of the seller's greeting after its template is drawn. The content of
 * hidden blocks in the tile is copied into attributes of the controls that open them. Such a copy
 * is a snapshot, so a later change to a block doesn't reach its control.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import '#kit/responsive/tips';
import './greeting.css';
import './sellerName.vqtpl';

/** Pairs of selectors: the controls, and the hidden blocks with the content of their pop-overs. */
const popOvers: [controls: string, content: string][] = [
  ['.dataShow', '.seller-assessment-popout-main'],
  ['.has-popover', '.seller-ratings-popout-main'],
];

function attachPopOvers({ elem }: { elem: HTMLElement }): void {
  const tile = $(elem);
  for (const [controls, content] of popOvers) {
    // This reads the first matching block, while all matching controls get its content.
    const markup = tile.find(content).html();
    tile.find(controls).attr({ 'data-content': markup, 'data-placement': 'bottom' });
  }
}

VWEH.registerHandler('SELLER_APP', VWEC.AFTER_TEMPLATE_LOAD, attachPopOvers);
