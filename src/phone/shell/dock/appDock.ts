/*
 * Keeps a record of closed widgets and mirrors it as entries in a drawer that is drawn from
 * templates. New items enter the record at once, while their markup waits until the dock itself is
 * drawn. Removal changes the record, the entries and the counter together. A tap on an entry
 * closes the drawer, then either reopens the widget in its layout or leaves for the landing page.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { focusPanel } from '#kit/document/forms/panelFocus';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { controlsIn } from '#kit/document/markup/controls';
import { leave } from '#kit/leaving/leave';
import { drawTemplate } from '#kit/views/drawTemplate';
import { whenLoaded } from '#kit/windows/failedModule';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { DockItem } from '#metadata/holders/workspaces/running';
import type { DockConfig } from '#workspace/contract/viewport';
import { markOpen } from './openMarks';
import './appDock.css';

declare global {
  interface VqLib {
    appdock: typeof AppDock;
  }
}

const home = 'MasterLayout';

/**
 * Tells apart the same widget closed in two layouts: W1 in L1 gives `W1_L1`, in L2 `W1_L2`, and
 * without a layout just `W1`.
 */
const keyOf = ({ ITEM_ID, LAYOUT_ID }: Omit<DockItem, 'ITEM_TITLE'>) =>
  LAYOUT_ID ? `${ITEM_ID}_${LAYOUT_ID}` : ITEM_ID;

/** The item that an entry stands for. */
function itemOf(entry: Element) {
  // An entry without a layout yields undefined here, so `keyOf` builds the same key from the entry
  // as from its item.
  const link = $(entry).find('[data-item-type="miniapp"]');
  return { ITEM_ID: link.attr('data-item-id') ?? '', LAYOUT_ID: link.attr('data-layout-id') };
}

/** The drawer at the foot of the screen that keeps the widgets which the user has closed. */
export class AppDock {
  readonly dockparentContainer: JQuery;
  readonly homeButton: boolean;
  readonly emptyMsg = frameworkText('LBL_EMPTYDOCK');
  readonly handleLabel = frameworkText('LBL_CLOSED_APPS', 'Closed apps');
  readonly closeLabel = frameworkText('TOOLTIP_CLOSE');
  /**
   * Has no prototype, because the `in` checks would otherwise also find inherited names such as
   * `constructor`.
   */
  dockElements: Record<string, DockItem> = Object.create(null);
  /**
   * Holds the wanted state apart from the page, since the dock may be shown or hidden before its
   * template has arrived. `readyDock` then applies it.
   */
  private isShown: boolean;
  /**
   * Set only while the drawer is open, so it also serves as the mark of an open drawer.
   */
  private returnFocus?: () => void;
  /** Runs what needs the drawn dock: at once, or when the template has arrived. */
  private readonly whenDrawn = $.Callbacks('once memory');

  constructor({ parent, homeButton = false }: DockConfig) {
    this.dockparentContainer = $(parent);
    this.homeButton = homeButton;
    this.isShown = !homeButton;
    this.createDock();
  }

  createDock(): void {
    drawTemplate('appDockEmpty.vqtpl', this, (markup) => this.readyDock(markup));
    this.getClicked();
  }

  /**
   * The markup must be in the container before anything else happens, since the listeners and the
   * waiting entries look for their places in it.
   */
  readyDock(markup: string): void {
    this.dockparentContainer.append(markup);
    listen(pageOwner, this.find('[data-item-id="clicker"]'), 'click', () => this.openDrawer());
    const closers = this.find('.vq-app-dock__overlay, .vq-app-dock__cancel');
    listen(pageOwner, closers, 'click', (event) => this.toggleDock(event));
    // Adds the entries that have waited so far. From now on `whenDrawn` runs each new callback at
    // once.
    this.whenDrawn.fire();
    this.applyVisibility();
    if (!this.homeButton) return;
    this.addAppItem([{ ITEM_ID: home, ITEM_TITLE: frameworkText('LBL_MASTER_LABEL') }]);
  }

  /** Closes the drawer. */
  toggleDock(event: JQuery.TriggeredEvent): void {
    event.preventDefault();
    event.stopPropagation();
    this.closeDrawer();
  }

  /** Adds entries. A widget of a layout gets only one. */
  addAppItem(items: DockItem[]): void {
    // The key is recorded inside the filter, so a repeat within the same list counts as known too:
    // of two items W1 in L1, only the first is drawn. An item without a layout passes even if its
    // key is known.
    const taken = items.filter((item) => {
      const isKnown = keyOf(item) in this.dockElements;
      this.dockElements[keyOf(item)] = item;
      return !isKnown || !item.LAYOUT_ID;
    });
    if (taken.length === 0) return;
    drawTemplate('appdock.vqtpl', taken, (markup) => this.applyTemplate(markup));
  }

  /** Leaves out entries that a new layout has removed before their template arrived. */
  applyTemplate(markup: string): void {
    // The check runs when the entry is about to be added, not when its markup arrives, so a
    // removal in between still counts.
    this.whenDrawn.add(() => {
      $(markup)
        .filter((_, entry) => keyOf(itemOf(entry)) in this.dockElements)
        .appendTo(this.find('.vq-app-dock__content'));
      this.refreshNotification();
    });
  }

  /** Removes the widget for all layouts in which it was closed. */
  removeApp(appId: string): void {
    // Compares the widget's id and not the key, so both `W1_L1` and `W1_L2` go.
    this.keep(({ ITEM_ID }) => ITEM_ID !== appId);
    const closed = workspaceMetadata.getCatalogCache();
    const workspaceId = workspaceMetadata.getCurrentWorkspaceId();
    const others = closed.filter(
      ({ WORKSPACE_ID, ITEM_ID }) => WORKSPACE_ID !== workspaceId || ITEM_ID !== appId,
    );
    // Changes the contents of the array that the holder returned. Assigning a new array to the
    // variable would leave that one as it was.
    closed.splice(0, closed.length, ...others);
  }

  /** Shows a closed widget again in its layout. */
  reopen(widgetId: string, layoutId?: string): void {
    // The entry goes first, and it goes even if there is no widget container to take the widget
    // back.
    this.removeApp(widgetId);
    const widgets = workspaceMetadata.getCurrentWorkspace()?.getWidgetContainer?.();
    widgets?.addApps?.(widgetId, layoutId);
  }

  /** Each layout fills the dock with its own closed widgets. */
  cleanDock(): void {
    this.keep(({ ITEM_ID }) => ITEM_ID === home);
  }

  /**
   * Counts the drawn entries, not the record. The way home is no closed widget: with it and two
   * widgets the counter shows 2. With it alone the counter is hidden, and so is the message for an
   * empty dock.
   */
  refreshNotification(): void {
    const items = this.entries().map(itemOf);
    const closed = items.filter(({ ITEM_ID }) => ITEM_ID !== home);
    this.find('.vq-app-dock__notification')
      .text(closed.length)
      .prop('hidden', closed.length === 0);
    this.find('.notify').toggle(items.length === 0);
  }

  showAppDock(): void {
    this.isShown = true;
    this.applyVisibility();
  }

  hideAppDock(): void {
    this.isShown = false;
    this.applyVisibility();
  }

  /**
   * Listens on the container, which exists before the template arrives, so entries added later
   * need no listeners of their own.
   */
  getClicked(): void {
    listen(pageOwner, this.dockparentContainer, 'click', '[data-item-type="miniapp"]', (event) => {
      this.toggleDock(event);
      // `itemOf` searches below the element it gets and would miss the tapped link itself, hence
      // the parent.
      const { ITEM_ID, LAYOUT_ID } = itemOf(event.currentTarget.parentElement);
      if (ITEM_ID !== home) return this.reopen(ITEM_ID, LAYOUT_ID);
      // The dock hides within the callback, so it stays as it is until `leave` runs that.
      leave(() => {
        this.hideAppDock();
        void whenLoaded('The way home', import('./landingPage'), ({ showLandingPage }) =>
          showLandingPage(),
        );
      });
    });
  }

  /** Also gets clicks beside the entries. */
  private openDrawer(): void {
    // A second click while the drawer is open must not replace the stored way back for the focus.
    if (this.returnFocus) return;
    markOpen(true);
    const drawer = this.find('.vq-app-dock__container')[0] as HTMLElement;
    this.returnFocus = focusPanel(drawer, () => this.closeDrawer());
  }

  /**
   * May also run while the drawer is closed: the marks are then taken off again and no focus
   * moves.
   */
  private closeDrawer(): void {
    markOpen(false);
    this.returnFocus?.();
    this.returnFocus = undefined;
  }

  /**
   * Looked up at each use. Before the template has arrived the set is empty, and calls on it do
   * nothing.
   */
  private get dock(): JQuery {
    return $(this.dockparentContainer.get().flatMap((parent) => controlsIn(parent, '#vq-dock')));
  }

  private find(selector: string): JQuery {
    return this.dock.find(selector);
  }

  private entries(): Element[] {
    return this.find('.vq-app-dock__each').get();
  }

  /**
   * The condition sees only `ITEM_ID`, which recorded items and drawn entries both have. Entries
   * whose markup is still on its way are dropped later by `applyTemplate`, which consults the
   * record.
   */
  private keep(isKept: (item: { ITEM_ID: string }) => boolean): void {
    for (const [key, item] of Object.entries(this.dockElements)) {
      if (!isKept(item)) delete this.dockElements[key];
    }
    $(this.entries().filter((entry) => !isKept(itemOf(entry)))).remove();
    this.refreshNotification();
  }

  private applyVisibility(): void {
    this.dock.toggle(this.isShown);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APPDOCK' }, AppDock);

vq.lib.appdock = AppDock;
