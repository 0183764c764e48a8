import { LOGGER } from '#core/log/logger';
import { container, type FileWriter } from '../container/container';
import { answerOf, openFile } from './appFiles';

/** Viewers know an Excel add-in only by the general type. */
const viewerType = (type: string) =>
  type === 'application/vnd.ms-excel.addin.macroenabled.12' ? 'application/vnd.ms-excel' : type;

let lastSave: Promise<unknown> = Promise.resolve();

async function save(folder: string, name: string, content: Blob): Promise<string> {
  const file = await openFile(folder, name);
  const writer = await answerOf<FileWriter>((ok, fail) => file.createWriter(ok, fail));
  await answerOf<void>((ok, fail) => writer.empty(ok, fail));
  await answerOf<void>((ok, fail) => writer.write(content, ok, fail));
  return file.address;
}

/**
 * Saves a document, which replaces an earlier one with the same name, and opens it. A failure is
 * only logged.
 */
export async function showDocument(folder: string, name: string, content: Blob): Promise<void> {
  // Documents are saved one after the other, because two writes at once would mix their bytes in
  // one file.
  const saved = lastSave.then(() => save(folder, name, content));
  lastSave = saved.catch(() => {});
  try {
    const address = await saved;
    await answerOf<void>((ok, fail) => {
      if (container.openDocument)
        container.openDocument(address, viewerType(content.type), ok, fail);
      else fail(new Error('The phone has no viewer.'));
    });
  } catch (error) {
    LOGGER.error(`The document ${name} could not be shown.`, error);
  }
}
