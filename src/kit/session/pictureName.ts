const pictureTypes = ['jpg', 'jpeg', 'gif', 'bmp', 'png'];

/** Checks only the file name. A name that ends in a full stop is accepted. */
export function isPictureName(name: string): boolean {
  const type = name.slice(name.lastIndexOf('.') + 1).toLowerCase();
  return type === '' || pictureTypes.includes(type);
}
