import { runSafely } from '#core/log/runSafely';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import '../toolkit/layouts/flowLayouts';
import type { MultiView } from '../widgets/multiView/multiView';
import type { WidgetOwner } from '../widgets/owner';
import { getLookUpTools, showLookUpTools } from '../widgets/tools/lookupTools';
import type { ToolFlags } from '../widgets/tools/toolTable';
import { FrameworkWindow } from '../windows/frameworkWindow';
import { Lookup, type LookupCaller, type LookupDescription } from './lookup';

const sizes = { width: 642, list: 250, titleBar: 30 };

/** The last window of each caller, which is destroyed with it. A form may open many, one after the other. */
const lastWindows = new WeakMap<LookupCaller, LookupWindow>();

interface LookupWindowSettings {
  list: MultiView;
  caller: LookupCaller;
  width: number;
  height: number;
}

/** Shows the list of a lookup. The tools work on the list. */
class LookupWindow extends FrameworkWindow implements WidgetOwner {
  declare list: MultiView;
  declare caller: LookupCaller;

  constructor({ list, ...settings }: LookupWindowSettings) {
    super({
      ...settings,
      ...{ list, items: [list], layout: 'fit' },
      bundleKey: VRB.getFWBundleKey(),
      modal: true,
      resizable: true,
      tools: list.getLookUpTools(),
    });
  }

  override initComponent(): void {
    super.initComponent();
    const qtip = frameworkText('TOOL_TIPS_CLOSE', 'Close');
    this.addTool({ id: 'close', qtip, handler: () => this.leave() });
    // This lets Escape do the same as the tool.
    this.closable = true;
    this.on('resize', () => this.list.updateHeight(this.getInnerHeight()));
    const { caller } = this;
    this.own(() => {
      caller.isWindowVisible = false;
    });
    if (!lastWindows.has(caller)) caller.own?.(() => lastWindows.get(caller)?.close());
    lastWindows.set(caller, this);
  }

  showToolIcon(flags: ToolFlags): void {
    showLookUpTools(this, flags);
  }

  /** Runs when the user closes the window without a choice. */
  override leave(): void {
    const { caller } = this;
    this.close();
    runSafely(() => caller.lookupCloseHandler?.(caller));
  }
}

/** Lets the user choose a record in a window. With true, no window opens, and the list is returned. */
export function showLookupWin(
  description: LookupDescription,
  isListWanted?: boolean,
): MultiView | undefined {
  const { scope: caller, winWidth } = description;
  const height = Number(description.winHeight ?? sizes.list);
  const lookup = new Lookup(description, () => window.close());
  const { mv: list } = lookup;
  list.isParentPortlet = true;
  caller.isWindowVisible = true;
  lookup.setParentHeight(height);
  const window = new LookupWindow({
    list,
    caller,
    width: winWidth ?? sizes.width,
    height: height + sizes.titleBar,
  });
  if (isListWanted) return list;
  window.show();
  return undefined;
}

publish('vq.formview.showLookupWin', showLookupWin);
publish('vq.formview.getLookUpTools', getLookUpTools);
