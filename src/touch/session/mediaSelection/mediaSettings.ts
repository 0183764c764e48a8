import { vq } from '#core/root';

interface MediaSettings {
  /** The quality of pictures from the camera, up to 100. */
  quality: number;
  width: number;
  height: number;
  /** The sources for callers that name none. */
  sourceType: string[];
  /** True adds a new file at the end of a form's list, and false at its start. */
  appendToList?: boolean;
}

declare global {
  /** Groups of settings that an installation may replace. */
  interface VqComponentProperties {
    MEDIA: MediaSettings;
  }
  interface VqRoot {
    componentproperties: VqComponentProperties;
  }
}

const usualSettings: MediaSettings = {
  quality: 75,
  width: 1024,
  height: 1024,
  sourceType: ['camera', 'gallery', 'files'],
};

vq.componentproperties ??= {} as VqComponentProperties;
vq.componentproperties.MEDIA ??= usualSettings;

/** An installation needs to name only the settings that it changes. */
export const mediaSettings = (): MediaSettings => ({
  ...usualSettings,
  ...vq.componentproperties.MEDIA,
});
