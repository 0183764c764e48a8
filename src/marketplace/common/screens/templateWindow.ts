import { MessageBus } from '#core/bus/messageBus';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { drawTemplate } from '#kit/views/drawTemplate';
import type { DialogWindow, DialogWindowConfig } from '#workspace/contract/dialog';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { templateFolder } from '../templateFolder';
import { ownText } from '../values/ownText';

export interface TemplateWindow {
  window: DialogWindow;
  /** The element with the drawn template. It is removed together with the window. */
  content: HTMLElement;
}

let latest: TemplateWindow | undefined;

/** Draws one of our templates. */
export async function drawContent(file: string, data: object): Promise<HTMLElement> {
  const content = document.createElement('div');
  content.innerHTML = await new Promise<string>((resolve) => {
    drawTemplate(file, data, resolve, templateFolder);
  });
  return content;
}

/** Shows a drawn template in a window, and closes an earlier one. Resolves when the window is there. */
export async function openContent(
  content: HTMLElement,
  config: DialogWindowConfig,
  isStillHere = noteScreen(),
): Promise<TemplateWindow> {
  // As a text the markup would be cleaned, and lose its controls.
  const window = new vq.Window({ ...config, items: content });
  latest?.window.close();
  latest = { window, content };
  await new Promise<void>((resolve) => window.show(resolve));
  // Callers know that the back key may close the window at once.
  if (!isStillHere()) window.close();
  return { window, content };
}

/**
 * Runs a step to another screen that doesn't follow from what the user does in the open window. That would close with the
 * screen, so the step waits until the user is done with it.
 */
export function whenNoWindow(step: () => void): void {
  if (!latest?.content.isConnected) step();
  // Another window may take the place of this one at the same moment.
  else $(latest.content).one('destroyed', () => void setTimeout(() => whenNoWindow(step)));
}

/** Shows one of our templates for reading. */
export async function showTemplate(title: string, file: string, data: object): Promise<void> {
  const isStillHere = noteScreen();
  const buttons = [{ text: frameworkText('LBL_CLOSE', 'Close') }];
  await openContent(await drawContent(file, data), { title: ownText(title), buttons }, isStillHere);
}

// The window would otherwise stay over the next screen when the user goes back.
MessageBus.subscribe('WORKSPACE_CHANGE', 'templateWindow', undefined, () => latest?.window.close());
