import { $ } from '#kit/document/jquery';
import { partWithId } from '#kit/document/partWithId';

const scrollTime = 800;

/** From the first of these on, the page is the user's to scroll. */
const signsOfUser = ['pointerdown', 'wheel', 'keydown'];

/**
 * Returns where the page has to stand for a widget. The header stays at the top of the page. Above the first widget there
 * is only the name of the screen.
 */
function placeOf(widgetId: string): number | undefined {
  const widget = $(`[data-widgetid="${CSS.escape(widgetId)}"]`);
  const position = widget.offset();
  if (!position) return undefined;
  const isFirst = widget.is(partWithId('workspaceContainer').find('[data-widgetid]').first());
  const headHeight = partWithId('HEADER_DIV').outerHeight() ?? 0;
  return isFirst ? 0 : position.top - headHeight;
}

let stopFollowing = (): void => {};

/**
 * Scrolls to a widget. Those above it may be drawn later and push it away, so the page follows it until the user does
 * something, or something else scrolls the page.
 */
export function scrollToWidget(widgetId: string): void {
  stopFollowing();
  /** Where the page has come to rest. */
  let reached: number | undefined = scrollY;
  const follow = () => {
    const scrollTop = placeOf(widgetId);
    if (scrollTop === undefined || (reached !== undefined && reached !== scrollY)) {
      stopFollowing();
      return;
    }
    // During the animation the user cannot scroll, so it runs only when it is needed.
    if (scrollTop === scrollY) return;
    reached = undefined;
    const rest = () => {
      reached = scrollY;
    };
    $('html, body').stop().animate({ scrollTop }, scrollTime, rest);
  };
  const observer = new ResizeObserver(follow);
  for (const part of partWithId('workspaceContainer')) observer.observe(part);
  stopFollowing = () => {
    observer.disconnect();
    for (const sign of signsOfUser) removeEventListener(sign, stopFollowing, true);
    stopFollowing = () => {};
  };
  for (const sign of signsOfUser) addEventListener(sign, stopFollowing, true);
  follow();
}
