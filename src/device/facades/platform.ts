import { container } from '../container/container';

export const isIos = (): boolean => container.device?.platform === 'iOS';
