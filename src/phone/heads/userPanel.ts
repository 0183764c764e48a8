import { takeBackKeyFirst, tellOpening } from '#device/lifeCycle/backKey';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { onTapAnywhere } from '#kit/document/gestures/taps';
import { controlAt } from '#kit/document/markup/controls';

// The marketplace's own header has no such panel, so its users don't load this.

const userIcon = '[data-item-id="vq-user-details"]';

/** Opens or closes the panel beside the user's icon. Returns whether that has changed it. */
function showUserPanel(isOpen: boolean): boolean {
  const panel = document.querySelector('.vq-head__panel');
  if (!panel || panel.classList.contains('open') === isOpen) return false;
  dropSecondTap();
  panel.classList.toggle('open', isOpen);
  if (isOpen) tellOpening();
  document.querySelector(userIcon)?.setAttribute('aria-expanded', String(isOpen));
  return true;
}

const closeUserPanel = () => showUserPanel(false);

/** The user's icon opens and closes the panel. A tap anywhere else closes it. */
onTapAnywhere('*', (target) => {
  const wasOpen = closeUserPanel();
  if (!wasOpen && controlAt(target, userIcon)) showUserPanel(true);
});

takeBackKeyFirst(closeUserPanel);
document.addEventListener('keydown', ({ key }) => {
  if (key === 'Escape') closeUserPanel();
});
