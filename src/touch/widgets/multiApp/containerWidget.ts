/*
 * Gives a container widget a strip of heads with one slot per child, and loads a child through an
 * app loader of its own. Construction builds the strip and clicks the first head, so the first
 * child takes the same path as one the user taps: `activate` requests the base metadata, `load`
 * starts the loader, and the loader hands the result to `appendChild`. Children may finish in any
 * order, so `shownId` holds the child chosen last and `cWidget` its placement once that exists.
 * The tools in the parent's header follow `cWidget`.
 */
import { Component, elementsOf } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { noticeIn } from '#kit/document/notices/noticeIn';
import { TabStrip } from '#kit/responsive/tabStrip';
import { FailedLoad } from '#kit/widgets/failedLoad';
import { Apps, type Placement } from '#workspace/managers/appLoader';
import type { LoadedMultiAppConfig } from '#workspace/managers/multiAppManager';
import { childLabel } from '#workspace/multiApp/childLabel';
import { containerModel } from '#workspace/widgets/containerModel';
import type { BaseMetadata } from '#workspace/widgets/requests';
import type {
  ChildWidget,
  MultiWidgetMetadata,
  WidgetRecord,
} from '#workspace/widgets/widgetRecords';
import { scroll } from '../../page/scroller/scroller';
import type { Portlet } from '../portlet/portlet';
import { toolsIn } from '../tools/toolTypes';
import { createHead, createSlot, createStrip } from './stripParts';

const layouts = ['STACK', 'TAB', 'INDEXED', 'CARD', 'EXPLORER', 'SWITCH', 'TWO-COLUMN'];
/**
 * Milliseconds from the server's answer for one child to the requests for the others.
 */
const prefetchWait = 200;

interface Child {
  container: HTMLElement;
  metadata: ChildWidget;
  /** Undefined until the child has been loaded. */
  placement?: Placement;
  /**
   * Holds back a second request while one is under way. After a success it stays set, and
   * `placement` holds requests back as well; a failed load clears it.
   */
  isLoading?: boolean;
  loader?: Apps;
  failedLoad: FailedLoad;
}

/**
 * Shows the children of a container widget one at a time, below a strip of heads. Each child loads when it first
 * shows.
 */
export class ContainerWidget extends Component {
  declare config: LoadedMultiAppConfig;
  declare widgetMetadata: MultiWidgetMetadata;
  declare parentPortlet: Portlet;
  declare mwMetadata: WidgetRecord;
  declare childApps: ChildWidget[];
  declare appendTo: HTMLElement;
  /** The children by their ids. */
  declare appArray: Record<string, Child>;
  /** The child on show, once it has been loaded. */
  cWidget?: Placement;
  declare private strip: TabStrip;
  /**
   * The child whose head was activated last, whether it has loaded or not.
   */
  private shownId?: string;

  override construct(config: LoadedMultiAppConfig): void {
    super.construct();
    this.config = config;
    this.widgetMetadata = config.widgetMetadata;
    this.parentPortlet = config.parentPortlet as Portlet;
    this.mwMetadata = this.parentPortlet.widgetMetadata;
    this.childApps = this.mwMetadata.CHILD_WIDGETS || [];
    this.appendTo = this.parentPortlet.content;
    this.parentPortlet.own(() => this.destroy());
    // Comes last, because it reads the fields set above and already starts to load the first
    // child.
    this.process();
  }

  process(): void {
    const holder = element('div');
    this.appendTo.append(holder);
    this.initiateControls(holder);
  }

  initiateControls(holder: HTMLElement): void {
    // Has no prototype, so an id such as 'constructor' finds no inherited member and appendChild
    // can rely on undefined for an id that no child has.
    this.appArray = Object.create(null);
    const { list, wrapper, slots } = createStrip(this.widgetMetadata.WIDGET_ID ?? '');
    for (const [index, metadata] of this.childApps.entries()) {
      const container = createSlot(metadata.WIDGET_ID);
      const label = childLabel(metadata);
      const failedLoad = new FailedLoad(
        this,
        noticeIn(() => container),
        () => this.activate(metadata),
      );
      this.appArray[metadata.WIDGET_ID] = { container, metadata, failedLoad };
      list.append(createHead(metadata.WIDGET_ID, label, index === 0));
      slots.append(container);
    }
    holder.append(wrapper, slots);
    this.initiatePlugin(holder);
    scroll(list, 'add', { scrollX: true, scrollY: false, scrollbars: false });
    // Needs the TabStrip from initiatePlugin, which turns the click into `toggle` and `activate`.
    // Without children there is no such head, and nothing loads.
    holder.querySelector<HTMLElement>('.vq-initActivate')?.click();
  }

  initiatePlugin(holder: HTMLElement): void {
    this.strip = new TabStrip(this, holder, {
      onToggle: (head, list) => this.toggle(head, list),
      // The index fits childApps because the heads were appended in the order of that array.
      onActivate: (_, index) => this.activate(this.childApps[index] as ChildWidget),
    });
  }

  private toggle(head: HTMLElement, list: HTMLElement): void {
    const earlier = $(list).find('li.resp-tab-active');
    const given = [this, earlier, $(head), $(list)];
    this.parentPortlet.mvConf?.raiseEvent(VWEC.BEFORE_TAB_CHANGE, given);
    // The class still tells the state before the tap. A tap on the open head finds it there and
    // folds the child; a tap on another head doesn't find it and passes false.
    this.markFolded(head.classList.contains('resp-tab-active'));
  }

  private activate({ WIDGET_ID }: ChildWidget): void {
    this.shownId = WIDGET_ID;
    const child = this.appArray[WIDGET_ID] as Child;
    // Is undefined for a child that hasn't loaded, so showTools clears the former child's tools at
    // once instead of leaving them up during the load.
    this.cWidget = child.placement;
    this.showTools();
    // A child whose load has failed gets past this, since appendChild has reset its isLoading.
    if (child.placement || child.isLoading) return;
    child.isLoading = true;
    containerModel.getMultiWidgetBaseMeta(
      WIDGET_ID,
      this.whileAlive((base, origin) => {
        this.load(child, base);
        // Base metadata of another origin starts no prefetch.
        if (origin === 'server') this.prefetchOthers(WIDGET_ID);
      }),
      this.whileAlive(() => this.load(child)),
    );
  }

  /** The child's own metadata may be there even if its base metadata isn't. */
  private load(child: Child, base?: BaseMetadata): void {
    const { metadata } = child;
    const { WIDGET_ID } = metadata;
    // Spread last below, so these win over the child's metadata and base metadata: a
    // WGT_HEADER_IND of 'Y' there ends as 'N', and the child's tools stand in the parent's header
    // instead.
    const settings = { WIDGET_ID, BLOCK_POSITION: 'CENTER', WGT_HEADER_IND: 'N' } as const;
    // Kept on the child, because appendChild later reads hasFailed from it.
    child.loader = new Apps({
      widgetConfig: { ...metadata, ...base, ...settings },
      widgetContainer: this,
      workspaceID: this.parentPortlet.app.workspaceID,
      scope: this.config.scope,
    });
  }

  /**
   * Passes no handler, so no child is loaded or shown by this. With A1, B1 and C1, an answer for
   * A1 leads to requests for B1 and C1 after 200 ms. Children without an id are left out, and the
   * timer is cleared when the container ends.
   */
  private prefetchOthers(shownId: string): void {
    const others = this.childApps.filter(({ WIDGET_ID }) => WIDGET_ID && WIDGET_ID !== shownId);
    const timer = setTimeout(() => {
      for (const { WIDGET_ID } of others) containerModel.getMultiWidgetBaseMeta(WIDGET_ID);
    }, prefetchWait);
    this.own(() => clearTimeout(timer));
  }

  /** Each child's loader calls this, also when there is nothing to show. */
  appendChild(placement: Placement | Record<string, never>): void {
    const { PORTLET, scope } = placement as Partial<Placement>;
    if (!PORTLET || !scope) {
      // The empty record doesn't say which child has failed, so each one may load again.
      for (const child of Object.values(this.appArray)) {
        child.isLoading = false;
        if (child.loader?.hasFailed) child.failedLoad.tell();
      }
      return;
    }
    const frame = PORTLET as Portlet;
    // A frame that comes after the container's end, or under an id that no child has, finds no
    // slot and is destroyed instead of started.
    const child = this.hasEnded ? undefined : this.appArray[frame.windowid];
    if (!child) {
      frame.destroy();
      return;
    }
    frame.container = this;
    child.placement = placement as Placement;
    child.failedLoad.end();
    $(child.container)
      .empty()
      .append(elementsOf(frame.getItem(0) ?? []));
    // If A1 arrives after B1 was opened, it fills its own slot but leaves `cWidget` and the header
    // alone.
    if (frame.windowid === this.shownId) {
      this.cWidget = child.placement;
      this.showTools();
    }
    // Follows the append above, so the widget starts with its frame already in the slot.
    frame.initiateWidget(scope);
  }

  getAppTools({ PORTLET }: Placement) {
    return toolsIn((PORTLET as Portlet).viewMD.FLD_TOOLS_LIST);
  }

  /** The header shows the tools of the child on show, even if another child has loaded since. */
  private showTools(): void {
    const frame = this.cWidget?.PORTLET as Portlet | undefined;
    if (!this.cWidget || !frame) this.updateParentPortlet();
    else {
      // A folded child offers only the tool that opens it again.
      const tools = frame.isCollapsed ? [{ qtip: 'expand' }] : this.getAppTools(this.cWidget);
      this.updateParentPortlet(frame.generateTools(tools));
    }
  }

  updateParentPortlet(tools?: HTMLElement): void {
    if (this.parentPortlet.widgetConfig.WGT_HEADER_IND !== 'Y') return;
    const header = $(this.parentPortlet.getItem(1) as HTMLElement);
    // Goes before the append, so tools don't pile up, and a call without tools leaves the header
    // without any.
    header.find('.toolsIcon, .linearIconsHolder').remove();
    if (tools) header.find('.app-header-text').append(tools);
  }

  /**
   * For folding that doesn't start with a tap on a head: the strip has to be told too, whereas
   * `toggle` is called by the strip and tells only the portlet.
   */
  setFolded(isFolded: boolean): void {
    this.strip.setFolded(isFolded);
    this.markFolded(isFolded);
  }

  private markFolded(isFolded: boolean): void {
    if (!this.cWidget) return;
    // Has to come before showTools, which reads isCollapsed to choose the tools.
    (this.cWidget.PORTLET as Portlet).setCollapsedState(isFolded);
    this.showTools();
  }
}

for (const LAYOUT of layouts) {
  VLCR.registerCmp({ COMP_TYPE: 'MULTI_APP', LAYOUT }, ContainerWidget);
}
publish('vq.lib.fluidContainerWidget', ContainerWidget);
