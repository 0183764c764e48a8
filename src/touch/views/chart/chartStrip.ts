import { frameworkText } from '#core/texts/frameworkText';
import { chartNameOf } from '#kit/charts/formatted/chartCodes';
import { element } from '#kit/document/element';
import './chartStrip.css';

/** Returns the list of types in which the user can see a chart. The caller adds the listeners. */
export function createChartStrip(codes: string[], current: string): HTMLElement {
  const entries = codes.map((code) => {
    const button = element('button', {
      type: 'button',
      title: chartNameOf(code),
      'aria-label': chartNameOf(code),
      'aria-pressed': String(code === current),
    });
    return element('li', { id: code, class: `icon-chart ${code.trim()}_CHART` }, button);
  });
  const label = element(
    'li',
    { class: 'chartmenu-label' },
    frameworkText('LBL_VIEW_CHART_AS', 'View Chart As:'),
  );
  return element('ul', { class: 'chart-buttons-holder' }, label, ...entries);
}
