vq.ns('market');

/**
 * Shows a message. Its lines are elements, or texts of the server, with character references but without markup.
 */
market.tell = (title, ...lines) => {
  const message = document.createElement('div');
  message.style.cssText = 'display: grid; gap: 8px';
  for (const line of lines) {
    const paragraph = document.createElement('p');
    paragraph.style.margin = '0';
    paragraph.append(line instanceof Node ? line : vq.htmlDecode(line));
    message.append(paragraph);
  }
  const dialog = new vq.Dialog({
    dialogType: 'MESSAGE',
    title,
    message,
    okHandler: () => dialog.close(),
  });
  dialog.show();
};
