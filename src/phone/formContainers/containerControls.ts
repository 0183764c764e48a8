import type { Owner } from '#core/components/lifetime';
import { isNegative } from '#forms/containers/buttons/actionButtons';
import { type DrawnButton, drawnButtons } from '#forms/containers/buttons/drawnButtons';
import { LateExit } from '#forms/containers/buttons/lateExit';
import type {
  ContainerButton,
  ContainerTool,
  FormContainer,
  FormContainerConfig,
} from '#forms/contract/container';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { listen } from '#kit/document/listen';
import './formContainer.css';

/** The name of the anchor for each tool that a container draws. The close tool has none. */
export type ToolAnchors = Partial<Record<ContainerTool['id'], string>>;

const buttonSelector = '.vq-form-container__button';

/** Holds the tools and action buttons of a container, and passes their taps on. */
export class ContainerControls {
  /** The tools by the ids of their anchors. */
  readonly tools: Record<string, ContainerTool> = {};
  readonly buttons: Record<string, ContainerButton>;
  readonly left: DrawnButton[];
  readonly right: DrawnButton[];
  private footer?: JQuery;
  private readonly lateExit: LateExit;
  private isEnabled = true;

  constructor(
    private readonly container: FormContainer & Owner,
    { tools = [], actionBtns }: Partial<FormContainerConfig>,
    anchors: ToolAnchors,
  ) {
    for (const tool of tools) {
      const anchor = anchors[tool.id];
      if (anchor) this.tools[anchor] = tool;
    }
    const { byId, left, right } = drawnButtons(container, actionBtns);
    this.buttons = byId;
    this.left = left;
    this.right = right;
    this.lateExit = new LateExit(container, () => this.setEnabled(true, isNegative));
  }

  /** The form may hold widgets with tools and buttons of their own, so only header and footer listen. */
  bindTools(header: JQuery): void {
    listen(this.container, header, 'click', 'a', (event) => {
      event.preventDefault();
      event.currentTarget.blur();
      this.tools[event.currentTarget.dataset.itemId]?.handler();
    });
  }

  bindButtons(footer: JQuery): void {
    if (!this.footer?.is(footer)) {
      listen(
        this.container,
        footer,
        'click',
        buttonSelector,
        everyTap((event) => this.press(event)),
      );
    }
    this.footer = footer;
    this.enable(this.isEnabled);
  }

  press(event: JQuery.TriggeredEvent): void {
    event.preventDefault();
    const { ariaDisabled, dataset } = event.currentTarget;
    const button = this.buttons[dataset.itemId];
    if (button && ariaDisabled !== 'true') this.lateExit.press(() => button.handler(button));
  }

  /** Also applies to buttons that are drawn later. */
  enable(isEnabled: boolean): void {
    this.isEnabled = isEnabled;
    this.lateExit.end();
    this.setEnabled(isEnabled);
  }

  private setEnabled(isEnabled: boolean, isMeant = (_button: ContainerButton) => true): void {
    for (const anchor of this.footer?.find(buttonSelector) ?? []) {
      const button = this.buttons[anchor.dataset.itemId ?? ''];
      if (!button || !isMeant(button)) continue;
      anchor.toggleAttribute('disabled', !isEnabled);
      anchor.ariaDisabled = String(!isEnabled);
    }
  }
}
