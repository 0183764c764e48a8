import { vq } from '#core/root';
import type { FormContainerConfig } from '#forms/contract/container';
import { wholeHeight } from '#kit/document/forms/formSections';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import type { Item } from '../../toolkit/base/container';
import { controlInUse } from '../../toolkit/masks/mask';
import { Panel } from '../../toolkit/panel/panel';
import { pageWindows } from '../../toolkit/windows/windowGroup';
import { WidgetWindow } from '../../widgets/frame/widgetWindow';
import type { ViewSlot } from '../../widgets/header/headerTypes';
import type { MultiView } from '../../widgets/multiView/multiViewTypes';
import { findInWorkspace } from '../../workspaces/findInWorkspace';
import { focusWhenDrawn } from '../focusWhenDrawn';
import type { FrameControls } from '../frameControls';
import { sizeWidget } from './sizeWidget';
import './formSlot.css';

interface Slot {
  widget: MultiView;
  /** The component that shows the widget's view, and hides it behind a form. */
  view: ViewSlot;
}

interface Settings extends Slot {
  controls: FrameControls;
  config: FormContainerConfig;
}

/** The name by which `loadContextApp` finds the form in its widget. */
const slotName = 'wrapper-owner';

/** A widget in a window as large as the page covers all widgets. */
const isPageCovered = () => pageWindows.windows.some((window) => window instanceof WidgetWindow);

/**
 * Returns the widget and its view, if they can show a form: the widget has to be in sight and have a view of its own.
 */
export function formSlotOf(widgetId: string): Slot | undefined {
  if (isPageCovered()) return undefined;
  const widget = findInWorkspace(widgetId) as Partial<MultiView> | undefined;
  const view = widget?.getCurrentViewObj?.();
  return view && { widget: widget as MultiView, view };
}

/** Shows a form in place of a widget's content. At its end it restores that content and the size of the widget. */
export class FormSlot extends Panel {
  declare widget: MultiView;
  declare view: ViewSlot;
  declare controls: FrameControls;
  declare config: FormContainerConfig;
  private isFormDrawn?: boolean;
  declare private opener: HTMLElement;
  private hadFocus?: boolean;

  constructor(settings: Settings) {
    super(settings as object);
  }

  protected override derive({ controls, config }: Settings): object {
    const { itemId, title, formObj } = config;
    return {
      ...controls.settings,
      name: slotName,
      itemId,
      title,
      cls: 'vq-form-slot',
      autoScroll: true,
      items: formObj.getFormView() as unknown as Item,
    };
  }

  override initComponent(): void {
    super.initComponent();
    const { widget, view, config } = this;
    this.opener = controlInUse();
    this.on('show', () => this.reportSize());
    this.on('destroy', () => this.giveBack());
    config.formObj.on('initialized', () => this.takeForm());
    focusWhenDrawn(config.formObj, this);
    dropSecondTap();
    this.own(dropSecondTap);
    // Stores the widget's own size before the form changes it.
    vq.jsutil.doPortalSizing(widget);
    // A form that is already there stays hidden behind this one.
    view.setWrapperContainer(null);
    view.activateContainer(this, widget, { isWUXContainer: true, type: 'W' });
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.element, 'keydown', (event) => {
      if (event.key !== 'Escape' || event.defaultPrevented) return;
      event.preventDefault();
      event.stopPropagation();
      this.controls.leave();
    });
  }

  override beforeDestroy(): void {
    this.hadFocus = this.element?.contains(document.activeElement);
    super.beforeDestroy();
  }

  private takeForm(): void {
    if (this.isDestroyed) return;
    this.isFormDrawn = true;
    this.reportSize();
  }

  /** Fits the widget to the size that the caller has chosen, or else to the height of the form. */
  private reportSize(): void {
    const { widget, config, items, isFormDrawn } = this;
    if (!isFormDrawn || !this.rendered || this.hidden) return;
    const around = widget.getHeight() - this.body.clientHeight;
    const form = items[0]?.element;
    const formHeight = form ? wholeHeight(form) : 0;
    sizeWidget(widget, {
      height: Number(config.height) || around + formHeight,
      resizeW: Number(config.width) || undefined,
    });
  }

  /** Shows the content from before: the view, the apps of a record, or another form. */
  private giveBack(): void {
    const { widget, view, hidden, hadFocus, opener } = this;
    if (view.isDestroyed || hidden) return;
    const last = view.items.at(-1);
    view.setWrapperContainer(last?.name === slotName ? last : null);
    vq.jsutil.doPortalSizing(widget);
    last?.show();
    view.doLayout();
    if (hadFocus) opener.focus();
  }
}
