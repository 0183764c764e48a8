import { raiseErrorWin } from '#core/dialogs/errorWindow';
import { VLCR } from '#core/registries/componentRegistry';
import { bundleText } from '#core/texts/bundleText';
import type { ContainerLayout, ContainerMetadata, OpeningConfig } from '../contract/container';
import type { FormManager } from '../manager/formManager';
import { patient } from '../manager/scriptListeners';
import { isNegative } from './buttons/actionButtons';
import { buttonBars } from './buttons/buttonBars';
import { exitActionOf } from './buttons/exitActions';
import { withdrawQuestion } from './cancelQuestion';
import { getFormObj, getTxnHdrForm } from './containerForms';
import { loadContainerMetadata } from './containerMetadata';
import { addContainer, type OpenContainer } from './openContainers';
import { plainValues } from './plainValues';
import { tools } from './tools/tools';
import { noteWorkspace } from './workspaceLeft';

export interface Opening {
  containerId: string;
  /** Without a form, the container shows its own. */
  form?: FormManager | null;
  config?: OpeningConfig | null;
  /** Takes precedence over the titles of the container and of the form. */
  title?: string;
  /** Shows the form inside the transaction header form. */
  hasHeader?: boolean;
  onOpen?(state: OpenContainer): void;
  /** Runs if no container opens. */
  onFail?(): void;
}

const layoutOf = ({ appWidget, formConRenderType }: OpeningConfig): ContainerLayout =>
  appWidget && formConRenderType !== 'WINDOW' ? 'APP' : 'WINDOW';

/** The title of a form is known only when its definition has loaded. */
function takeLateTitle(state: OpenContainer, form: FormManager): void {
  const show = () => {
    state.title = form.formTitle ?? '';
    state.container.setTitle(state.title);
  };
  form.on('initialized', patient(state.lifetime.whileAlive(show)));
}

function build(
  opening: Opening,
  metadata: ContainerMetadata,
  form: FormManager,
): OpenContainer | undefined {
  const { containerId, hasHeader } = opening;
  const config = opening.config ?? {};
  const Container = VLCR.getCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: layoutOf(config) });
  if (!Container || form.hasEnded) return undefined;
  withdrawQuestion();

  const formObj = hasHeader ? getTxnHdrForm(form) : form;
  const ownTitle = bundleText(metadata.BUNDLE_KEY, `LBL_${containerId}`);
  const title = opening.title || ownTitle || form.formTitle || '';
  const buttons = buttonBars.getBbarMenu(metadata, formObj, config);
  const { appWidget, formConRenderType, fullScreenInd, height, width, additionalConfig } = config;
  const container = new Container({
    itemId: `wrapper-owner_${containerId}`,
    formObj,
    title,
    tools: tools.getToolsMenu(metadata, formObj, config, title),
    actionBtns: [buttons.filter((one) => !isNegative(one)), [], buttons.filter(isNegative)],
    appWidget,
    formConRenderType,
    fullScreenInd,
    height,
    width,
    additionalConfig,
  });
  for (const button of buttons) button.formContainerObj = container;

  const { formId } = form;
  const exitAction = exitActionOf(metadata, config);
  const given = { container, containerId, form: formObj, formId, title, exitAction };
  const state = addContainer(given, form);
  if (!title) takeLateTitle(state, form);
  // The header draws the form again, so no binding draws the view of the given manager.
  if (hasHeader) state.lifetime.own(() => form.destroy());
  return state;
}

/** The containers that are opening, by what they show and where. */
const waiting = new Map<string, Opening>();

/**
 * A second tap may come before the first one's window covers the button. It replaces the first. The
 * returned function tells whether this opening is still valid, and ends the wait.
 */
function awaitTurn(opening: Opening): () => boolean {
  const { containerId, form, config } = opening;
  const key = [containerId, form?.formId, config?.appWidget].join('|');
  const earlier = waiting.get(key);
  waiting.set(key, opening);
  if (earlier && earlier.form !== form) earlier.onFail?.();
  return () => waiting.get(key) === opening && waiting.delete(key);
}

/** All ways to open a container use this function. */
export function openContainer(opening: Opening): void {
  const fail = () => opening.onFail?.();
  const takeTurn = awaitTurn(opening);
  const isLeft = noteWorkspace();
  loadContainerMetadata(
    opening.containerId,
    (metadata, origin) => {
      if (!takeTurn()) return;
      // The container would open over the workspace to which the user has gone on.
      if (isLeft()) return fail();
      // Screens rely on the fact that the first opening fills the form from the configuration.
      const firstData = () => (origin === 'memory' ? {} : plainValues(opening.config ?? {}));
      const form = opening.form ?? getFormObj(metadata.FORM_ID ?? '', firstData());
      const state = build(opening, metadata, form);
      if (state) {
        // The form's definition may have failed before the window opened.
        raiseErrorWin();
        return opening.onOpen?.(state);
      }
      if (!opening.form) form.destroy();
      fail();
    },
    () => {
      if (takeTurn()) fail();
    },
  );
}
