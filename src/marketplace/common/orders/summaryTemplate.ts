import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { TemplateAddress } from '#kit/views/templateConfig';
import { isPhone } from '../screens/isPhone';

interface SummaryConfig extends TemplateAddress {
  resp: { records?: { offering_type?: unknown }[] };
}

/** One widget shows all orders, but a service contract has a template of its own. */
function chooseTemplate({ config }: { config: SummaryConfig }): void {
  if (config.resp.records?.[0]?.offering_type !== 'services') return;
  config.basePath = 'templates/zav/fulfilment/services/';
  config.file = isPhone() ? 'zavservicesummary_mobile.vqtpl' : 'zavservicesummary.vqtpl';
}

VWEH.registerHandler('ORDER_SUM_FULL_APP', VWEC.BEFORE_TEMPLATE_LOAD, chooseTemplate);
