import { nameOf } from '#kit/charts/formatted/chartCodes';
import './chartStrip.css';

/** Returns the list of types in which the user can see a chart. Its caller listens to the entries. */
export function createChartStrip(codes: string[], current: string): HTMLElement {
  const strip = document.createElement('ul');
  strip.className = 'chart-buttons-holder';
  const label = document.createElement('li');
  label.className = 'chartmenu-label';
  label.textContent = 'View Chart As:';
  strip.append(label);
  for (const code of codes) {
    const entry = document.createElement('li');
    entry.id = code;
    entry.classList.add('icon-chart', `${code.trim()}_CHART`);
    const button = document.createElement('button');
    button.type = 'button';
    button.title = nameOf(code);
    button.setAttribute('aria-label', button.title);
    button.setAttribute('aria-pressed', String(code === current));
    entry.append(button);
    strip.append(entry);
  }
  return strip;
}
