import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';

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

/** The animation changes this number, and each of its steps scrolls the page there. */
const position = $({ top: 0 });

let stopFollowing = (): void => {};

/**
 * Scrolls to a widget. Those above it may be drawn later and push it away, so the page follows it until the user does
 * something, or something else scrolls the page.
 */
export function scrollToWidget(widgetId: string): void {
  stopFollowing();
  /** Where the last step has left the page. */
  let reached = scrollY;
  const isMovedAway = () => {
    const { scrollHeight, clientHeight } = document.documentElement;
    // While a widget is drawn anew, the page may be too short for its position. The browser then shows its end.
    const isCutShort = scrollY < reached && scrollY + clientHeight > scrollHeight - 1;
    return scrollY !== reached && !isCutShort;
  };
  const step = (top: number) => {
    if (isMovedAway()) {
      stopFollowing();
      return;
    }
    scrollTo({ top });
    reached = scrollY;
  };
  const follow = () => {
    const top = placeOf(widgetId);
    if (top === undefined || isMovedAway()) {
      stopFollowing();
      return;
    }
    reached = scrollY;
    position.stop();
    if (top === reached) return;
    position.prop('top', reached).animate({ top }, { duration: scrollTime, step });
  };
  const observer = new ResizeObserver(follow);
  for (const part of partWithId('workspaceContainer')) observer.observe(part);
  // The browser would otherwise scroll, too, when something above the visible part grows.
  $('body').css('overflow-anchor', 'none');
  stopFollowing = () => {
    position.stop();
    observer.disconnect();
    $('body').css('overflow-anchor', '');
    for (const sign of signsOfUser) removeEventListener(sign, stopFollowing, true);
    stopFollowing = () => {};
  };
  for (const sign of signsOfUser) addEventListener(sign, stopFollowing, true);
  follow();
}
