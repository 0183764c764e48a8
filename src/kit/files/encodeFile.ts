import type { EncodedFile } from '#forms/uploads/uploadRequest';

/** Reads a file for a sealed request. Rejects if the file can no longer be read. */
export const encodeFile = (file: File) =>
  new Promise<EncodedFile>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () =>
      resolve({ FILE_NAME: file.name, FILE_SIZE: file.size, FILE_CONTENT: String(reader.result) });
    reader.onerror = reject;
    reader.readAsDataURL(file);
  });
