import { LOGGER } from '#core/log/logger';
import { loadLimit } from '#core/startup/loadLimit';
import { answerOf } from '../container/answerOf';
import { container, type FileWriter } from '../container/container';
import { openFile } from './appFiles';

/** Viewers know an Excel add-in only by the general type. */
const viewerType = (type: string) =>
  type === 'application/vnd.ms-excel.addin.macroenabled.12' ? 'application/vnd.ms-excel' : type;

/** The last save of each file that is being written, by its path. */
const lastSaves = new Map<string, Promise<unknown>>();

async function save(folder: string, name: string, content: Blob): Promise<string> {
  const file = await openFile(folder, name);
  const writer = await answerOf<FileWriter>((ok, fail) => file.createWriter(ok, fail));
  await answerOf<void>((ok, fail) => writer.empty(ok, fail));
  // A slow phone takes its time for a long document.
  await answerOf<void>((ok, fail) => writer.write(content, ok, fail), loadLimit);
  return file.address;
}

/**
 * Saves a document, which replaces an earlier one with the same name, and resolves with its address.
 * Two writes at once would mix their bytes in one file, so the later one waits.
 */
export function saveDocument(folder: string, name: string, content: Blob): Promise<string> {
  const path = folder + name;
  const before = lastSaves.get(path) ?? Promise.resolve();
  const saved = before.then(() => save(folder, name, content));
  const ended: Promise<unknown> = saved.catch(() => {});
  lastSaves.set(path, ended);
  ended.then(() => {
    if (lastSaves.get(path) === ended) lastSaves.delete(path);
  });
  return saved;
}

/** Opens a saved document. If no viewer can show it, the phone itself tells the user. */
export function openSaved(address: string, type: string): void {
  if (!container.openDocument) throw new Error('The phone has no viewer.');
  const fail = (error: unknown) => LOGGER.error(`${address} could not be shown.`, error);
  container.openDocument(address, viewerType(type), () => {}, fail);
}

/** Saves a document and opens it. A failure is only logged. */
export async function showDocument(folder: string, name: string, content: Blob): Promise<void> {
  try {
    openSaved(await saveDocument(folder, name, content), content.type);
  } catch (error) {
    LOGGER.error(`The document ${name} could not be shown.`, error);
  }
}
