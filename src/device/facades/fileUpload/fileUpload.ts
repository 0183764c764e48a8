import { vq } from '#core/root';
import type { CameraOptions, Directory, Fail, FileEntry, Ok } from '../../container/container';
import { createFacade } from '../facade';

declare global {
  interface VqEnvUtil {
    fileUpload: typeof fileUpload;
  }
}

interface FileOperations {
  /** Calls back with the address of the picture that the user has taken or chosen. */
  openCamera(success: Ok<string>, error: Fail, options: CameraOptions): void;
  /** Calls back with the content addresses of the chosen files, joined by ",". */
  openFileChooser(success: Ok<string>, error?: Fail): void;
  resolveLocalFileSystemURL(url: string, success: Ok<FileEntry | Directory>, error: Fail): void;
  /** Calls back with the file address for a content address. */
  resolveNativePath(url: string, success: Ok<string>, error: Fail): void;
}

/** Gets files for an upload from the camera and from the phone's storage. */
export const fileUpload = createFacade<FileOperations>('fileUpload', {
  openCamera: {
    feature: 'opening Camera',
    pass: (successCallback, errorCallback, options) => [
      options && Object.assign(options, { successCallback, errorCallback }),
    ],
  },
  openFileChooser: {
    feature: 'opening FileChooser',
    pass: (successCallback, errorCallback) => [{ successCallback, errorCallback }],
  },
  resolveLocalFileSystemURL: { feature: 'fetching local system url' },
  resolveNativePath: { feature: 'fetching local system url' },
});

vq.env.util.fileUpload = fileUpload;
