import { onTestFinished } from 'vitest';
import { page } from 'vitest/browser';
import '#modules/jqui_VQ_VIEW_BASE';
import { $ } from '#kit/document/jquery';
import type { Widget } from '#server/builders/widgets';
import { startApp } from '#web/widgets/startApp';
import { openMarket } from '../market/market';

/** Starts a marketplace with this widget, and shows the widget alone on a page of a desk. */
export async function openWidget(one: Widget) {
  await page.viewport(1200, 800);
  const market = await openMarket({ widgets: [one] }, 'web1');
  const place = document.createElement('div');
  document.body.append(place);
  onTestFinished(() => void $(place).remove());
  const app = startApp({ elem: place, WIDGET_ID: one.id } as never);
  return { market, place, app };
}
