import { onTestFinished } from 'vitest';
import { page } from 'vitest/browser';
import '#modules/jqui_VQ_VIEW_BASE';
import { $ } from '#kit/document/jquery';
import type { Form } from '#server/builders/forms';
import type { Widget } from '#server/builders/widgets';
import { startApp } from '#web/widgets/startApp';
import { openMarket } from '../market/market';

interface Around {
  /** Are those that the widget shows or opens. */
  widgets?: Widget[];
  forms?: Form[];
  uData?: object;
}

/** Starts a marketplace with this widget, and shows the widget alone on a page of a desk. */
export async function openWidget(one: Widget, { widgets = [], forms, uData }: Around = {}) {
  await page.viewport(1200, 800);
  const market = await openMarket({ widgets: [one, ...widgets], forms }, 'web1');
  const place = document.createElement('div');
  document.body.append(place);
  onTestFinished(() => void $(place).remove());
  const app = startApp({ elem: place, WIDGET_ID: one.id, uData } as never);
  return { market, place, app };
}
