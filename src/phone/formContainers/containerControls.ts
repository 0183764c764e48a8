import type { Owner } from '#core/components/lifetime';
import { isNegative } from '#forms/containers/buttons/actionButtons';
import { buttonSides } from '#forms/containers/buttons/buttonSides';
import type {
  ContainerButton,
  ContainerTool,
  FormContainer,
  FormContainerConfig,
} from '#forms/contract/container';
import { listen } from '#kit/document/listen';
import './formContainer.css';

/** Names the anchor of each tool that a container draws. The close tool has none. */
export type ToolAnchors = Partial<Record<ContainerTool['id'], string>>;

/** The templates read a button under these names. */
export interface DrawnButton extends ContainerButton {
  WINDOW_BTN_ID: string;
  WINDOW_BTN_DISPLAY_NM: string;
  isPositive: boolean;
}

const buttonSelector = '.vq-form-container__button';

/** Holds the tools and action buttons of a container, and passes their taps on. */
export class ContainerControls {
  /** Holds the tools by the ids of their anchors. */
  readonly tools: Record<string, ContainerTool> = {};
  readonly buttons: Record<string, ContainerButton> = {};
  readonly left: DrawnButton[];
  readonly right: DrawnButton[];
  private footer?: JQuery;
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
    const { left, right } = buttonSides(actionBtns);
    const enter = (button: ContainerButton) => {
      this.buttons[button.buttonId] = button;
      return Object.assign(button, {
        formContainerObj: container,
        WINDOW_BTN_ID: button.buttonId,
        WINDOW_BTN_DISPLAY_NM: button.text,
        isPositive: !isNegative(button),
      });
    };
    this.left = left.map(enter);
    this.right = right.map(enter);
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
      listen(this.container, footer, 'click', buttonSelector, (event) => this.press(event));
    }
    this.footer = footer;
    this.enable(this.isEnabled);
  }

  press(event: JQuery.TriggeredEvent): void {
    event.preventDefault();
    const button = this.buttons[event.currentTarget.dataset.itemId];
    if (this.isEnabled) button?.handler(button);
  }

  /** Also counts for buttons that are drawn later. */
  enable(isEnabled: boolean): void {
    this.isEnabled = isEnabled;
    for (const anchor of this.footer?.find(buttonSelector) ?? []) {
      anchor.toggleAttribute('disabled', !isEnabled);
      anchor.ariaDisabled = String(!isEnabled);
    }
  }
}
