import { onTestFinished } from 'vitest';
import { page } from 'vitest/browser';
import '#modules/jqui_VQ_VIEW_BASE';
import { $ } from '#kit/document/jquery';
import type { Form } from '#server/builders/forms';
import type { Widget } from '#server/builders/widgets';
import { startApp } from '#web/widgets/startApp';
import { openMarket } from '../market/market';

interface Around {
  /** Further widgets, which this one shows or opens. */
  widgets?: Widget[];
  forms?: Form[];
  uData?: object;
}

/** Starts a marketplace with this widget, and shows only the widget on a wide web page. */
export async function openWidget(one: Widget, { widgets = [], forms, uData }: Around = {}) {
  await page.viewport(1200, 800);
  const market = await openMarket({ widgets: [one, ...widgets], forms }, 'web1');
  const host = document.createElement('div');
  document.body.append(host);
  onTestFinished(() => void $(host).remove());
  const app = startApp({ elem: host, WIDGET_ID: one.id, uData } as never);
  return { market, host, app };
}
