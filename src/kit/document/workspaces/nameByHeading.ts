import { id } from '#core/values/ids';
import { whenRemoved } from '../elements/removal';

/** Names a window after its first heading, which a widget draws only when its data has loaded. */
export function nameByHeading(window: Element, content: Element): void {
  const take = (): boolean => {
    // A dialog has a name of its own.
    if (window.hasAttribute('aria-labelledby')) return true;
    const heading = content.querySelector('h1, h2, h3, h4');
    if (!heading) return false;
    heading.id ||= id();
    window.setAttribute('aria-labelledby', heading.id);
    return true;
  };
  if (take()) return;
  const observer = new MutationObserver(() => {
    if (take()) observer.disconnect();
  });
  observer.observe(content, { childList: true, subtree: true });
  whenRemoved(window, () => observer.disconnect());
}
