import { cdp } from 'vitest/browser';

/** Types a text as keyboards do that put it together: at each stroke they replace all of it. */
export async function compose(text: string): Promise<void> {
  const { send } = cdp() as unknown as { send(name: string, given: object): Promise<void> };
  for (let end = 1; end <= text.length; end += 1) {
    const place = { selectionStart: end, selectionEnd: end };
    await send('Input.imeSetComposition', { text: text.slice(0, end), ...place });
  }
  await send('Input.insertText', { text });
}
