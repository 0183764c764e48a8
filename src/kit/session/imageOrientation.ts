const upright = 1;
const orientationTag = 0x0112;
const startOfImage = 0xffd8;
const startOfScan = 0xffda;
const applicationData = 0xffe1;
const exifName = 0x45786966;
const intelOrder = 0x4949;

/** Returns the position of the photo's own data, which its camera writes before the image. */
function findExif(photo: DataView): number | undefined {
  if (photo.getUint16(0) !== startOfImage) return undefined;
  let start = 2;
  while (photo.getUint16(start) !== startOfScan) {
    const isExif = photo.getUint16(start) === applicationData;
    if (isExif && photo.getUint32(start + 4) === exifName) return start + 10;
    start += 2 + photo.getUint16(start + 2);
  }
  return undefined;
}

function findOrientation(photo: DataView, start: number): number | undefined {
  const isIntel = photo.getUint16(start) === intelOrder;
  const directory = start + photo.getUint32(start + 4, isIntel);
  const count = photo.getUint16(directory, isIntel);
  for (let index = 0; index < count; index++) {
    const entry = directory + 2 + 12 * index;
    if (photo.getUint16(entry, isIntel) === orientationTag)
      return photo.getUint16(entry + 8, isIntel);
  }
  return undefined;
}

/**
 * Returns how a photo has to be turned to be upright, as its camera has noted it: 1 means "not at
 * all".
 */
export function readOrientation(photo: ArrayBuffer): number {
  const bytes = new DataView(photo);
  try {
    const start = findExif(bytes);
    return (start !== undefined && findOrientation(bytes, start)) || upright;
  } catch {
    // The file ends before its data, so it is a damaged photo or none at all.
    return upright;
  }
}
