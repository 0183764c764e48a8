import { expect, onTestFinished, vi } from 'vitest';
import { outlets } from '#forms/export/outlets';
import type { FormManager } from '#forms/manager/formManager';

/** Exports a form as the user does, and returns the text of the server's document. */
export async function exportedText(form: FormManager): Promise<string> {
  const post = vi.spyOn(outlets, 'postForDocument').mockReturnValue(undefined);
  onTestFinished(() => post.mockRestore());
  form.exportForForms('PDF');
  await expect.poll(() => post).toHaveBeenCalledOnce();
  const [address = '', fields] = post.mock.lastCall ?? [];
  const body = new URLSearchParams(fields as Record<string, string>);
  post.mockRestore();
  return (await fetch(address, { method: 'POST', body })).text();
}
