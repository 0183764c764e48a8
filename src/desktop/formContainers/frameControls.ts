import { negativeClass } from '#forms/containers/buttons/actionButtons';
import type { DrawnButton } from '#forms/containers/buttons/drawnButtons';
import { drawnButtons, isWayBack } from '#forms/containers/buttons/drawnButtons';
import { LateExit } from '#forms/containers/buttons/lateExit';
import type {
  ContainerButton,
  ContainerTool,
  FormContainer,
  FormContainerConfig,
} from '#forms/contract/container';
import type { Item } from '../toolkit/base/container';
import { Button } from '../toolkit/buttons/button';
import type { PanelSettings } from '../toolkit/panel/panelTypes';

/** The icons of some tools. The others have one for their id. */
const toolIcons: Partial<Record<ContainerTool['id'], string>> = {
  export: 'flaticon-pdf',
  email: 'flaticon-email',
};

/** Makes the tools and the action buttons for the panel of a container. */
export class FrameControls {
  readonly tools: Record<string, ContainerTool>;
  readonly buttons: Record<string, ContainerButton>;
  readonly settings: Pick<PanelSettings, 'tools' | 'buttons' | 'buttonAlign'>;
  private readonly drawn: Button[];
  private readonly lateExit: LateExit;

  constructor(container: FormContainer, { tools = [], actionBtns }: Partial<FormContainerConfig>) {
    const { byId, left, right } = drawnButtons(container, actionBtns);
    this.tools = Object.fromEntries(tools.map((tool) => [tool.id, tool]));
    this.buttons = byId;
    const atStart = left.filter(({ btnPosition }) => btnPosition === 'LEFT');
    const others = [...right, ...left].filter((button) => !atStart.includes(button));
    const draw = (button: DrawnButton) => this.draw(button);
    const start = atStart.map(draw);
    // The metadata names the main button first. As in a dialog, it stands at the end, with the others right before it.
    // The way back comes even before that button, and must not take its place.
    const placeOf = (button: DrawnButton) =>
      Number(button.isPositive) * 2 - Number(isWayBack(button));
    const end = others
      .toReversed()
      .sort((one, next) => placeOf(one) - placeOf(next))
      .map(draw);
    this.drawn = [...start, ...end];
    const items: Item[] = [...start, { xtype: 'filler' }, ...end];
    this.settings = {
      tools: tools.map(({ id, qtip, handler }) => ({
        id,
        qtip,
        iconCls: toolIcons[id],
        handler: () => handler(),
      })),
      ...(this.drawn.length > 0 && { buttons: items, buttonAlign: 'start' }),
    };
    this.lateExit = new LateExit(container, () => {
      for (const button of this.drawn) if (button.cls === negativeClass) button.enable();
    });
  }

  enable(isEnabled: boolean): void {
    this.lateExit.end();
    for (const button of this.drawn) {
      if (isEnabled) button.enable();
      else button.disable();
    }
  }

  /** Does what the close tool does, which may ask first. Without that tool the container stays open. */
  leave(): void {
    this.tools.close?.handler();
  }

  private draw(button: DrawnButton): Button {
    return new Button({
      itemId: button.buttonId,
      text: button.text,
      cls: button.isPositive ? 'portal_pos_btn' : negativeClass,
      handler: () => this.lateExit.press(() => button.handler(button)),
    });
  }
}
