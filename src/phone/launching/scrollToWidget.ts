import { $ } from '#kit/document/jquery';
import { partWithId } from '#kit/document/partWithId';

const scrollTime = 800;

/** From the first of these on, the page is the user's to scroll. */
const signsOfUser = ['pointerdown', 'wheel', 'keydown'];

/**
 * The header stays at the top of the page. Above the first widget there is only the name of the
 * screen. Returns false if the widget is gone.
 */
function scrollTo(widgetId: string): boolean {
  const widget = $(`[data-widgetid="${CSS.escape(widgetId)}"]`);
  const position = widget.offset();
  if (!position) return false;
  const isFirst = widget.is(partWithId('workspaceContainer').find('[data-widgetid]').first());
  const headHeight = partWithId('HEADER_DIV').outerHeight() ?? 0;
  const scrollTop = isFirst ? 0 : position.top - headHeight;
  // During the animation the user cannot scroll, so it runs only when it is needed.
  if (scrollTop !== scrollY) $('html, body').stop().animate({ scrollTop }, scrollTime);
  return true;
}

let stopFollowing = (): void => {};

/**
 * Scrolls to a widget. Those above it may be drawn later and push it away, so the page follows it until the user does
 * something.
 */
export function scrollToWidget(widgetId: string): void {
  stopFollowing();
  if (!scrollTo(widgetId)) return;
  const observer = new ResizeObserver(() => {
    if (!scrollTo(widgetId)) stopFollowing();
  });
  for (const part of partWithId('workspaceContainer')) observer.observe(part);
  stopFollowing = () => {
    observer.disconnect();
    for (const sign of signsOfUser) removeEventListener(sign, stopFollowing, true);
    stopFollowing = () => {};
  };
  for (const sign of signsOfUser) addEventListener(sign, stopFollowing, true);
}
