const pictureTypes = ['jpg', 'jpeg', 'gif', 'bmp', 'png'];

/** Judges by the file name alone. A name that ends in a full stop passes. */
export function isPictureName(name: string): boolean {
  const type = name.slice(name.lastIndexOf('.') + 1).toLowerCase();
  return type === '' || pictureTypes.includes(type);
}
