import { beforeEach, expect, it, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import '#core/dialogs/dialog';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { replace } from '#test/replace';
import { widgets } from '#workspace/widgets/widgets';
import { setGlobal } from '../../common/session/sessionValues';
import { updateServiceStartDate } from './serviceStartDate';

const controller = '/serviceStart';

const answer = (record: object) => ({
  body: JSON.stringify({ response: { value: { ALL_RECORDS: [record] } } }),
});

function drawWayBack() {
  const back = vi.fn();
  document.body.innerHTML = '<button data-item-id="gotoOrders">Orders</button>';
  document.querySelector('button')?.addEventListener('click', back);
  return back;
}

beforeEach(() => workspaceMetadata.setControllerUrl(controller));

it('tells the server when a service has begun, and goes back to the orders', async () => {
  await commands.answerRequests(
    controller,
    { drop: true },
    answer({ responseCode: 'FAIL' }),
    answer({ responseCode: 'SUCCESS', message: '<b>Stored</b> &amp; sent' }),
  );
  const back = drawWayBack();
  for (const text of [
    'No answer has arrived',
    'Error while updating service start date',
    'Stored & sent',
  ]) {
    expect(back).not.toHaveBeenCalled();
    updateServiceStartDate('CN-1', '09/03/2026');
    await expect.element(page.getByText(text)).toBeVisible();
    await userEvent.click(page.getByRole('button', { name: 'OK' }));
  }
  expect(back).toHaveBeenCalledOnce();
  const [request] = await commands.requestsSeen(controller);
  const fields = new URLSearchParams(request?.body);
  expect(fields.get('UPDATE_SERVICE_START_DATE')).toMatch(/^2026-03-09T00:00:00[+-]\d\d:\d\d$/);
  expect(fields.get('WIDGET_ID')).toBe('SERVICES_APP');
});

it('who has opened another order before the answer comes stays there', async () => {
  await commands.answerRequests(controller, {
    ...answer({ responseCode: 'SUCCESS', message: 'Stored' }),
    held: true,
  });
  drawWayBack();
  const update = updateServiceStartDate('CN-1', '09/03/2026');
  const back = drawWayBack();
  await commands.releaseAnswers(controller);
  await update;
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect(back).not.toHaveBeenCalled();
});

it.each([
  ['reloads the order', 'CN-1', 1],
  ['leaves another one alone, where the user may have entered a day', 'CN-2', 0],
])('a refusal %s', async (_, openOrder, reloads) => {
  const refresh = vi.fn();
  const getWidget = (id: string) => (id === 'ORDER_SUM_FULL_APP' ? { refresh } : undefined);
  replace(widgets, 'getWidget', getWidget as never);
  await commands.answerRequests(controller, { ...answer({ responseCode: 'FAIL' }), held: true });
  setGlobal('orderNo', 'CN-1');
  const update = updateServiceStartDate('CN-1', '09/03/2026');
  setGlobal('orderNo', openOrder);
  await commands.releaseAnswers(controller);
  await update;
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect(refresh).toHaveBeenCalledTimes(reloads);
});
