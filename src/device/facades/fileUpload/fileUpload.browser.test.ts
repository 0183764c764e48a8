import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { container, type FileEntry } from '../../container/container';
import { fileUpload } from './fileUpload';
import { HybridFileUploadHandler } from './fileUploadHandler';

fileUpload.setHandler(new HybridFileUploadHandler());

// Soon after a click on the page, the browser would open its own window here, and close it at once.
beforeEach(() => void vi.spyOn(HTMLInputElement.prototype, 'click').mockReturnValue());

test('each chosen file reaches the upload by itself', async () => {
  const failed = vi.fn();
  const files: File[] = [];
  const takeFile = (address: string) =>
    fileUpload.resolveLocalFileSystemURL(
      address,
      (entry) => (entry as FileEntry).file((file) => files.push(file), failed),
      failed,
    );
  fileUpload.openFileChooser((addresses) => {
    for (const address of addresses.split(',')) {
      fileUpload.resolveNativePath(address, takeFile, failed);
    }
  });
  const input = document.querySelector<HTMLInputElement>('input[type=file]');
  const names = ['a, b.txt', 'c.txt', 'd.txt'];
  await userEvent.upload(
    input as HTMLInputElement,
    names.map((name) => new File([name], name)),
  );
  await vi.waitFor(() => expect(files).toHaveLength(3));
  const texts = await Promise.all(files.map((file) => file.text()));
  expect(texts.sort()).toEqual(names);
  expect(failed).not.toHaveBeenCalled();
});

test('the camera gets the options of the caller and answers the latest call', () => {
  const getPicture = vi.fn();
  container.camera = { getPicture };
  const options = { quality: 50, cameraDirection: 1 };
  const [taken, failed] = [vi.fn(), vi.fn()];
  fileUpload.openCamera(vi.fn(), vi.fn(), options);
  fileUpload.openCamera(taken, failed, options);
  // The phone copies the options, so they hold no functions.
  expect(getPicture).toHaveBeenLastCalledWith(taken, failed, { quality: 50, cameraDirection: 1 });
  expect(options).toMatchObject({ quality: 50, successCallback: taken, errorCallback: failed });

  fileUpload.openCamera(taken, failed, undefined as never);
  expect(getPicture).toHaveBeenCalledTimes(2);
});
