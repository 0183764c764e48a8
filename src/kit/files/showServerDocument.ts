import { appFolder } from '#device/files/appFiles';
import { openSaved, saveDocument } from '#device/files/showDocument';
import { showLoading } from './loadingBar';
import { type DocumentRequest, requestDocument, type ServerDocument } from './requestDocument';

/** The requests for documents that have not been saved yet. */
const awaited = new Set<string>();

/**
 * Fetches a document, saves it on the phone and opens it. A second tap has no effect while the same one is on its
 * way. Rejects if the document can't be fetched or saved.
 */
export async function showServerDocument(
  request: DocumentRequest,
  fileOf: (answer: ServerDocument) => File,
): Promise<void> {
  const { method, url, data = '' } = request;
  const id = [method, url, data].join('\n');
  if (awaited.has(id)) return;
  awaited.add(id);
  const save = async () => {
    const folder = appFolder();
    const answer = await requestDocument(request);
    if (!answer) return;
    const file = fileOf(answer);
    const address = await saveDocument(folder, file.name, file);
    openSaved(address, file.type);
  };
  await showLoading(save()).finally(() => awaited.delete(id));
}
