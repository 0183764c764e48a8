/*
 * Builds a trail of two entries, in which the first launches the workspace of the orders and the
 * second marks the current page, and hands its removal to the owner.
 */
import type { Owner } from '#core/components/lifetime';
import { vq } from '#core/root';
import { partWithId } from '#kit/document/elements/partWithId';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import '../../common/styles/trail.css';
import { ownText } from '../../common/values/ownText';
import { dataStore } from '../record/screenStore';
import './trail.css';

/** Shows the path to this screen, if the workspace has an element for it. Services are invoiced on another screen. */
export function showTrail(owner: Owner): void {
  // Without a selected order the comparison fails, so the trail is still drawn.
  if (dataStore.SELECTED_ORDER?.offering_type === 'services') return;
  const orders = $('<a class="ws-link" href="#" data-ws-link="ORDERS_WS">')
    .text(ownText('Orders'))
    .on(
      'click',
      onFirstTap(() => vq.launch?.({ workspaceId: 'ORDERS_WS', layoutId: 'ORDERS_SWS' })),
    );
  const trail = $('<ol class="zav-trail">').append(
    $('<li>').append(orders),
    $('<li aria-current="page">').text(ownText('New Invoice')),
  );
  // Prepending keeps whatever the element already holds.
  partWithId('breadCrumb').prepend(trail);
  owner.own(() => trail.remove());
}
