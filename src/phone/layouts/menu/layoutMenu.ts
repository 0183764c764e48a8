import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { ownElement } from '#kit/document/elements/ownElement';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { layoutTree } from '#kit/layouts/layoutTree';
import { takeFirstLayout } from '#kit/layouts/openLayout';
import { leave } from '#kit/leaving/leave';
import { drawTemplate } from '#kit/views/drawTemplate';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { LayoutContainer } from '../layoutContainer';
import './layoutMenu.css';

declare global {
  interface VqLib {
    LRMenuLayout: typeof LayoutMenu;
  }
}

const toggles = '[data-item-id="vq-tree_toggle"]';
const names = '[data-item-id="vq-tree_name"]';

/** Shows one layout of a workspace, with a menu of all of them to its left or right. */
export class LayoutMenu extends LayoutContainer {
  declare private container: HTMLElement;

  override initialize(): void {
    workspaceMetadata.setCurrentLayoutObj(this);
    this.container = document.createElement('div');
    this.elem.append(this.container);
    ownElement(this, this.container);
    this.createItems();
  }

  createItems(): void {
    const data = layoutTree(this.layouts, 2);
    drawTemplate('LRMenu.vqtpl', { data }, (markup) => this.buildTree(markup));
  }

  /** The user may have left the workspace before its menu is drawn. */
  buildTree(markup: string): void {
    if (this.hasEnded) return;
    $(this.container).append(markup);
    listen(this, this.container, 'click', names, ({ currentTarget }) =>
      leave(() => this.openFromMenu(currentTarget.dataset.layoutId), this.container),
    );
    listen(this, this.container, 'click', toggles, ({ currentTarget }) =>
      switchBranch(currentTarget),
    );
    this.renderView();
  }

  /** On a phone, the layout opens below the menu, where it may be out of sight. */
  private openFromMenu(layoutId?: string): void {
    this.resultHandler(layoutId);
    const content = this.container.querySelector('#subworkspaceContainer');
    const top = content?.getBoundingClientRect().top ?? 0;
    if (top < 0 || top > innerHeight / 2) content?.scrollIntoView();
  }

  /** Opens a layout in place of the previous one. */
  resultHandler(layoutId = ''): void {
    const layout = this.layouts[this.indexOf(layoutId)];
    const content = this.container.querySelector<HTMLElement>('#subworkspaceContainer');
    if (!layout || !content) return;
    this.markOpen(layoutId);
    this.openLayout(layout, content);
  }

  private markOpen(layoutId: string): void {
    for (const name of this.container.querySelectorAll<HTMLElement>(names)) {
      name.querySelector('a')?.classList.toggle('active', name.dataset.layoutId === layoutId);
    }
  }

  renderView(): void {
    const kind = workspaceMetadata.getWorkSpaceById(this.WORKSPACE_ID)?.WORKSPACE_LAYOUT;
    if (kind === 'R-MENU') {
      $(this.container).find('[data-item-id="vq-treeView-menu"]').addClass('pull-right');
      $(this.container).find('#subworkspaceContainer').addClass('pull-left');
    }
    this.resultHandler(this.layouts[takeFirstLayout(this.layouts, this.uData)]?.LAYOUT_ID);
  }
}

/** The sign of a branch shows whether it is open. */
function switchBranch(toggle: Element): void {
  const isOpen = toggle.classList.contains('flaticon-collapse');
  $(toggle)
    .toggleClass('flaticon-collapse', !isOpen)
    .toggleClass('flaticon-expand', isOpen)
    .attr('aria-expanded', String(!isOpen))
    .closest('li')
    .children('ul')
    .toggleClass('hide', isOpen);
}

for (const side of ['L', 'R'] as const) {
  VLCR.registerCmp({ COMP_TYPE: `${side}-MENU_LAYOUT_CONTAINER` }, LayoutMenu);
}
vq.lib.LRMenuLayout = LayoutMenu;
