/** Decodes Base64 text into a binary block, slice by slice. */
export function b64toBlob(base64: string, contentType?: string, sliceSize?: number): Blob {
  const bytes = atob(base64);
  const size = sliceSize || 512;
  const slices = Array.from({ length: Math.ceil(bytes.length / size) }, (_, index) =>
    Uint8Array.from(bytes.slice(index * size, (index + 1) * size), (byte) => byte.charCodeAt(0)),
  );
  return new Blob(slices, { type: contentType ?? '' });
}
