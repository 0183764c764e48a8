/*
 * Uploads files over HTTP, plain or encoded, and downloads them again to check what is kept,
 * refused or withheld. The tests share one server, which works because each download uses the
 * reference number from its own upload. The second user, ben, is there to ask for a file that
 * isn't his.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type SampleServer, startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';
import { testUser } from '../../testUser';

let server: SampleServer;

beforeAll(async () => {
  server = await startSampleServer({ users: [testUser('ben')] });
});
afterAll(() => server.close());

async function upload(body: FormData | Record<string, string>) {
  return (await openClient(server).post('/fulfilment/pfus?timeout=1', body)).json();
}

/**
 * `append` keeps all files under the same field name, where `set` would leave only the last.
 */
function plain(files: File[], field = 'PAPERS'): FormData {
  const body = new FormData();
  for (const file of files) body.append(field, file);
  return body;
}

const encoded = (BASE64FILEDATA: object[]) => ({
  ISFILEENCODED: 'Y',
  ENCYPTED_FILE_CONTENT: JSON.stringify({ BASE64FILEDATA }),
});

const download = (REFERENCE_NUMBER: string, userName?: string) =>
  openClient(server, userName).post('/fulfilment/ExportServlet', {
    PAGE_CODE_TYPE: 'FILE_DOWNLOAD',
    INPUT_ACTION: 'EXPORT_ACTION',
    REFERENCE_NUMBER,
  });

// All three uploads carry the same two files, so the same expectations fit each. `constructor` is
// a name that plain objects inherit, which makes it a hard case for a field name. `cGFwZXI=` is
// base64 for `paper`, hence the size of 5.
test.each([
  ['plain', plain([new File(['paper'], 'a.pdf'), new File(['x'], 'a-virus.pdf')])],
  [
    'oddly named',
    plain([new File(['paper'], 'a.pdf'), new File(['x'], 'a-virus.pdf')], 'constructor'),
  ],
  [
    'encoded',
    encoded([
      { FILE_NAME: 'a.pdf', FILE_CONTENT: 'data:application/pdf;base64,cGFwZXI=' },
      { FILE_NAME: 'a-virus.pdf', FILE_CONTENT: 'data:;base64,eA==' },
    ]),
  ],
])(
  'each file of a %s upload has its own fate, and only its owner gets it back',
  async (_, body) => {
    const { FileData } = (await upload(body)).response;
    expect(FileData).toMatchObject([
      { success: 'true', originalFileName: 'a.pdf', FileSize: 5 },
      { error: 'File type not supported', originalFileName: 'a-virus.pdf' },
    ]);
    const answer = await download(FileData[0].attachmentRefNumber);
    expect(answer.headers.get('content-disposition')).toBe("attachment; filename*=UTF-8''a.pdf");
    expect(await answer.text()).toBe('paper');
    expect((await download(FileData[0].attachmentRefNumber, 'ben')).status).toBe(404);
  },
);

test('a file above ten megabytes is refused, and one that cannot be read fails the request', async () => {
  // One byte more than 10,485,760, so the file is just above the limit.
  const large = new File([new Uint8Array(10 * 1024 * 1024 + 1)], 'large.pdf');
  expect((await upload(plain([large]))).response.FileData[0].error).toBe('FileSizeExceeds');
  // The content isn't a data URL. This fails the whole request, whereas a refused file only gets
  // an error in its own entry of `FileData`.
  expect(await upload(encoded([{ FILE_NAME: 'a.pdf', FILE_CONTENT: 'paper' }]))).toEqual({
    success: false,
  });
});
