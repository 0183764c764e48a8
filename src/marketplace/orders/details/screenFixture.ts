import { onTestFinished, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import { replace } from '#test/replace';
import '#core/dialogs/dialog';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import './detailsHandlers';
import { detailsId } from './detailsApp';

const controller = '/orderDetails';

/** Draws a template on the screen, and then runs the handlers as the widget does. */
export function drawScreen(
  markup: string,
  app = Object.assign(new Lifetime(), { elem: document.body }),
) {
  document.body.innerHTML = `<header id="HEADER_DIV"></header><div id="breadCrumb"></div>
    <main data-item-id="portlet-main-content">${markup}</main>`;
  const elem = document.querySelector('main') as HTMLElement;
  const draw = () => VWEH.getHandler(detailsId, VWEC.AFTER_TEMPLATE_LOAD)?.call(app, { elem });
  draw();
  onTestFinished(() => app.end());
  return { app, elem, draw };
}

/** Passes an order to the screen, as the widget does after each request. */
export const takeOrder = (record: object): unknown =>
  VWEH.getHandler(detailsId, VWEC.AFTER_DATA_LOAD)?.('', {}, 'online', {
    response: { value: { ALL_RECORDS: [record] } },
  });

export function watchLaunches() {
  const launch = vi.fn();
  replace(vq, 'launch', launch);
  return launch;
}

/** Answers the next requests with these objects. */
export async function answerWith(...answers: object[]): Promise<void> {
  workspaceMetadata.setControllerUrl(controller);
  const replies = answers.map((answer) => ({ body: JSON.stringify(answer) }));
  await commands.answerRequests(controller, ...replies);
}

export const requestsSent = async (): Promise<Record<string, string>[]> =>
  (await commands.requestsSeen(controller)).map(({ body }) =>
    Object.fromEntries(new URLSearchParams(body)),
  );

export const tap = (selector: string): void =>
  document.querySelector<HTMLElement>(selector)?.click();
