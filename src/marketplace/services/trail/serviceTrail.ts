import type { Owner } from '#core/components/lifetime';
import { vq } from '#core/root';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import '../../common/styles/trail.css';
import './serviceTrail.vqtpl';

const workspaces: Record<string, string> = {
  home: 'NEW_SELLER_DASHBOARD',
  gotoOrdersWS: 'ORDERS_WS',
  gotoOrderDetailsWS: 'ORDER_SUMMARY',
};

/** The widgets whose end already removes their trail. */
const owners = new WeakSet<Owner>();

/**
 * Moves the trail that a template has drawn in its widget to the top of the workspace, where it replaces that of an
 * earlier drawing.
 */
export function moveTrail(app: Owner, elem: HTMLElement, className: string): void {
  const trail = $(elem).find(`.${className}`).first();
  if (!trail.length) return;
  $(`.${className}`).not(trail).remove();
  trail.prependTo(partWithId('workspaceContainer'));
  listen(pageOwner, trail, 'click', '[data-item-id]', (event) => {
    event.preventDefault();
    const workspaceId = workspaces[event.currentTarget.dataset.itemId ?? ''];
    if (workspaceId) vq.launch?.({ workspaceId });
  });
  if (owners.has(app)) return;
  owners.add(app);
  app.own(() => partWithId('workspaceContainer').children(`.${className}`).remove());
}
