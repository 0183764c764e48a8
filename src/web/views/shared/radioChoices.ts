/** Returns the other radio buttons of a choice, none of which is ticked once the user has ticked this one. */
export const othersOfChoice = (area: ParentNode, ticked: HTMLInputElement): HTMLInputElement[] =>
  [...area.querySelectorAll<HTMLInputElement>('input[type="radio" i][name]')].filter(
    (radio) => radio !== ticked && radio.name === ticked.name && radio.form === ticked.form,
  );
