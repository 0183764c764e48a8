const { tell } = market;

const answers = {
  ANSWER: 'The buyers will see that you are interested.',
  COMPARE: 'The offer for office chairs is worth most.',
  DECLINE: 'The buyers will look for another seller.',
};

VWEH.registerHandler('TEMPLATE_EXAMPLE_APP', VWEC.BBAR_BUTTON_CLICK, (buttonId) =>
  tell('New offers', answers[buttonId]),
);

const messages = { CALL: 'You would call', WRITE: 'You would write to' };

for (const [entry, message] of Object.entries(messages)) {
  VMHR.registerHandler(entry, ({ record }) => {
    // Some bindings pass the node, and others only its data. On the desktop the node has attributes.
    const node = record.attributes ?? record.data;
    const { NAME = '' } = node?.data ?? node ?? {};
    tell('People', `${message} ${NAME}.`);
  });
}

/** Touch screens show the returned element. The other bindings have a container for it. */
VGH.registerHandler('EMPTY_EXAMPLE', ({ CONTAINER_ID }) => {
  const note = document.createElement('p');
  note.textContent = 'Call the buyer in Pune about the late parcels.';
  note.style.padding = '8px 12px';
  if (!CONTAINER_ID) return note;
  document.getElementById(CONTAINER_ID)?.replaceChildren(note);
});
