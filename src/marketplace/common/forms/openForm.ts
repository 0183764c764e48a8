import { MessageBus } from '#core/bus/messageBus';
import { vq } from '#core/root';
import { ownGlobal } from '#core/values/ownGlobal';
import type { OpeningConfig } from '#forms/contract/container';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { standingForms, viewOf } from '#forms/submission/standingForms';
import { closerAround } from '#kit/document/workspaces/windowAround';
import { whenLoaded } from '#kit/windows/failedModule';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import type { DialogWindowConfig } from '#workspace/contract/dialog';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { ownText } from '../values/ownText';

export interface FormSettings {
  formId: string;
  title: string;
  modelData?: ModelData;
  window?: DialogWindowConfig;
  /** The id of the container that has the buttons of this form. Other forms bring their own. */
  containerId?: string;
  container?: OpeningConfig;
}

/** The functions that close the window or container of each form. */
const closers = new WeakMap<FormManager, () => void>();

/** The last call that waits for the code of forms. */
let awaited: FormSettings | undefined;

let isOpening = false;

export const loadForms = () =>
  new Promise<void>((resolve) => {
    const moduleIds = downloadProvider.getMergedArray(['FORM_CONTAINER']);
    WUXDOWNLOADMGR.requestScripts(moduleIds, resolve);
  });

function showInWindow(
  form: FormManager,
  title: string,
  config?: DialogWindowConfig,
): Promise<void> {
  const items = form.getFormView();
  const window = new vq.Window({ title, items, hideDefaultButton: true, ...config });
  Object.assign(form.additionalConfig ?? {}, { currentForm: window });
  closers.set(form, () => window.close());
  return new Promise((resolve) => window.show(resolve));
}

async function showInContainer(
  form: FormManager,
  { title, containerId = '', container }: FormSettings,
): Promise<void> {
  const close = await whenLoaded(
    'The container of a form',
    import('./formInContainer'),
    ({ openInContainer }) => openInContainer({ form, title, containerId, config: container }),
  );
  if (close) closers.set(form, close);
  else form.destroy();
}

/** The window would otherwise stay over the next screen when the user goes back. */
function endWithScreen(form: FormManager): void {
  const scope = {};
  MessageBus.subscribe('WORKSPACE_CHANGE', 'openForm', scope, () => closeForm(form));
  form.own(() => MessageBus.unsubscribe('WORKSPACE_CHANGE', 'openForm', scope));
}

async function open(
  Manager: typeof FormManager,
  settings: FormSettings,
): Promise<FormManager | undefined> {
  const { formId, modelData, window, containerId } = settings;
  const title = ownText(settings.title);
  const form = new Manager({ formId, modelData, additionalConfig: {} });
  endWithScreen(form);
  // A window that closes before it shows never calls back.
  const hasEnded = new Promise<void>((resolve) => form.own(resolve));
  const isShown = containerId
    ? showInContainer(form, { ...settings, title })
    : showInWindow(form, title, window);
  await Promise.race([isShown, hasEnded]);
  return form.hasEnded ? undefined : form;
}

/**
 * Opens a form in a window of its own. Resolves when the window is there. While one form is opening, no other opens. If
 * the code of forms has still to load, the user may press the button of another record before, and then means that one.
 */
export async function openForm(given: FormSettings): Promise<FormManager | undefined> {
  if (isOpening) return undefined;
  const settings = { ...given };
  awaited = settings;
  const isStillHere = noteScreen();
  await loadForms();
  const Manager = vq.form?.FormManager;
  if (!Manager || awaited !== settings || !isStillHere()) return undefined;
  isOpening = true;
  try {
    return await open(Manager, settings);
  } finally {
    isOpening = false;
  }
}

/**
 * Closes the window or container of this form, and no other. A script may have opened it. A form that is part of its
 * screen stays.
 */
export function closeForm(form: FormManager): void {
  if (form.hasEnded) return;
  const view = viewOf(form);
  const close = closers.get(form) ?? (view && closerAround(view));
  if (close) {
    close();
    form.destroy();
  } else ownGlobal('WUXFORMCONTAINER')?.exit({ formObj: form });
}

/** Does the same for the form in which a widget stands, if there is one. */
export function closeFormAround(widget: Element): void {
  const form = standingForms().findLast((one) => viewOf(one)?.contains(widget));
  if (form) closeForm(form as FormManager);
}
