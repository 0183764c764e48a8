import type { Context } from '../../core/marketplace';
import { forOwnPages, forOwnWindows } from '../../core/sessions/signedOn';
import { perUser } from '../../core/state';
import { type Answer, json } from '../../core/transport/answer';
import { listInField } from '../../core/transport/jsonField';
import { notFound } from '../../core/transport/page';
import type { SampleRequest } from '../../core/transport/request';
import { RequestFault } from '../../core/transport/requestFault';

const sizeLimit = 10 * 1024 * 1024;

interface Attachment {
  file: File;
  /** The page for which the file was uploaded. */
  pageCode: string;
}

/** A user's files by their references. */
export const attachmentsOf = perUser(() => new Map<string, Attachment>());

/** A file of a sealed request, which has its files in a field, as data addresses. */
interface EncodedFile {
  FILE_NAME?: string;
  FILE_CONTENT?: string;
}

function decode({ FILE_NAME = '', FILE_CONTENT = '' }: EncodedFile): File {
  const [, type, content] = /^data:([^;,]*)[^,]*;base64,(.*)$/s.exec(FILE_CONTENT) ?? [];
  if (content === undefined) throw new RequestFault(`${FILE_NAME} is not a data address`);
  return new File([Buffer.from(content, 'base64')], FILE_NAME, { type });
}

function filesOf({ fields, files }: SampleRequest): File[] {
  if (fields.ISFILEENCODED === 'Y') {
    return listInField<EncodedFile>(fields, 'ENCYPTED_FILE_CONTENT', 'BASE64FILEDATA').map(decode);
  }
  // An input without a chosen file sends one without a name.
  return Object.values(files)
    .flat()
    .filter(({ name }) => name !== '');
}

function refusalOf({ name, size }: File): string | undefined {
  if (/virus/i.test(name)) return 'File type not supported';
  return size > sizeLimit ? 'FileSizeExceeds' : undefined;
}

function store(file: File, pageCode: string, context: Context) {
  const told = { originalFileName: file.name, FileSize: file.size };
  const error = refusalOf(file);
  if (error) return { ...told, success: 'false', error };
  const stored = attachmentsOf(context);
  const reference = `AT-${String(stored.size + 1).padStart(4, '0')}`;
  stored.set(reference, { file, pageCode });
  return { ...told, success: 'true', enryptedFileName: reference, attachmentRefNumber: reference };
}

/** Stores or refuses each file separately. The callback gets the stored ones. */
export function storeUpload(
  request: SampleRequest,
  context: Context,
  keep: (file: File) => void = () => {},
): Answer {
  const { PAGE_CODE_TYPE = '' } = request.fields;
  try {
    const FileData = filesOf(request).map((file) => {
      const entry = store(file, PAGE_CODE_TYPE, context);
      if (entry.success === 'true') keep(file);
      return entry;
    });
    return json({ response: { FileData } });
  } catch (error) {
    if (!(error instanceof RequestFault)) throw error;
    return json({ success: false });
  }
}

export const upload = forOwnPages((request, context) => storeUpload(request, context));

/** A file is always downloaded. If a page among them were shown, its scripts would run with the app's rights. */
export async function fileAnswer(file: File): Promise<Answer> {
  const name = encodeURIComponent(file.name).replace(/['()*]/g, '_');
  return {
    type: file.type || 'application/octet-stream',
    body: Buffer.from(await file.arrayBuffer()),
    headers: { 'Content-Disposition': `attachment; filename*=UTF-8''${name}` },
  };
}

export const download = forOwnWindows(({ fields }, context) => {
  const stored = attachmentsOf(context).get(fields.REFERENCE_NUMBER ?? '');
  return stored ? fileAnswer(stored.file) : notFound();
});
