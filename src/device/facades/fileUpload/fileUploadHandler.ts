import {
  type CameraOptions,
  container,
  type Directory,
  type Fail,
  type FileEntry,
  type Ok,
} from '../../container/container';
import { DeviceHandler, logMissingPlugin } from '../deviceHandler';

interface PictureToTake extends CameraOptions {
  successCallback: Ok<string>;
  errorCallback: Fail;
}

interface FilesToChoose {
  successCallback: Ok<string>;
  errorCallback?: Fail;
}

export class HybridFileUploadHandler extends DeviceHandler {
  /** The callbacks are in the options, so without options nothing can be reported. */
  openCamera(options?: PictureToTake): void {
    if (!options) return;
    // The phone copies the options, which can't be done with functions.
    const { successCallback, errorCallback, ...plain } = options;
    if (container.camera) container.camera.getPicture(successCallback, errorCallback, plain);
    else logMissingPlugin('fileUpload.openCamera skipped');
  }

  openFileChooser({ successCallback, errorCallback }: FilesToChoose): void {
    if (container.hybrid) container.hybrid.fileChooser(successCallback, errorCallback);
    else logMissingPlugin('fileUpload.openFileChooser skipped');
  }

  resolveLocalFileSystemURL(url: string, success: Ok<FileEntry | Directory>, error: Fail): void {
    if (container.files) container.files.resolve(url, success, error);
    else logMissingPlugin('fileUpload.resolveLocalFileSystemURL skipped');
  }

  resolveNativePath(url: string, success: Ok<string>, error: Fail): void {
    if (container.files?.resolveNativePath) container.files.resolveNativePath(url, success, error);
    else logMissingPlugin('fileUpload.resolveNativePath skipped');
  }
}
