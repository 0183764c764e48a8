// The catalogue and the suppliers share their styles, and tell in dialogs what was chosen.
const styles = document.createElement('link');
styles.rel = 'stylesheet';
styles.href = '/market/styles/market.css';
document.head.append(styles);

/** A record's texts are no markup, so each line gets an element. */
export function tell(title, ...lines) {
  const message = document.createElement('div');
  message.className = 'market-text';
  for (const line of lines) {
    message.append(Object.assign(document.createElement('p'), { textContent: line }));
  }
  const dialog = new vq.Dialog({
    dialogType: 'MESSAGE',
    title,
    message,
    okHandler: () => dialog.close(),
  });
  dialog.show();
}
