import type { Listener } from '#core/events/observable';
import type { Position } from '#core/needs';
import { vq } from '#core/root';
import { type Task, TaskRunner } from '#core/timers/taskRunner';
import { callbackFor } from '../callbacks';
import { DeviceHandler } from '../deviceHandler';
import type { LocationOperations } from './location';

type Report = (latitude: Position['latitude'], longitude: Position['longitude']) => void;

const unavailable = 'POSITION_UNAVAILABLE';
const firstFix = { maximumAge: 3000, timeout: 500_000, enableHighAccuracy: false };

/** Requests the position from the web view: at once, later at intervals, and for other callers. */
export class DefaultLocationDetector extends DeviceHandler implements LocationOperations {
  declare private runner: TaskRunner;
  private polling?: Task;
  private delay?: ReturnType<typeof setTimeout>;

  init(report: Report): void {
    this.getCurrentLocation(firstFix, (position) => this.setLocationCoordinates(report, position));
    const interval = vq.geoLocationParams.getInterval();
    const task: Task = { run: () => this.poll(task, report), interval };
    this.runner = new TaskRunner();
    this.polling = task;
    this.delay = setTimeout(() => this.runner.start(task), interval);
  }

  /** A running request still reports its result, but starts no further ones. */
  stop(): void {
    clearTimeout(this.delay);
    this.runner?.stopAll();
    this.polling = undefined;
  }

  getCurrentLocation(
    options?: PositionOptions,
    success?: Listener,
    error?: Listener,
    scope?: unknown,
  ): void {
    const failed = callbackFor(error, scope);
    const service = navigator.geolocation;
    if (!service?.getCurrentPosition) failed(unavailable);
    else service.getCurrentPosition(callbackFor(success, scope), failed, options);
  }

  watchLocationChanges(options?: PositionOptions, callback?: Listener, scope?: unknown): void {
    const tell = callbackFor(callback, scope);
    const service = navigator.geolocation;
    if (!service?.watchPosition) tell(unavailable);
    else service.watchPosition(tell, tell, options);
  }

  /** A position with a 0 counts as missing. */
  setLocationCoordinates(report: Report, position: Partial<GeolocationPosition>): void {
    const { latitude, longitude } = position.coords ?? {};
    if (latitude && longitude) report(latitude, longitude);
    else report('', '');
  }

  /** A failed request is ignored, and the task continues until one succeeds. */
  private poll(task: Task, report: Report): void {
    const settings = vq.geoLocationParams;
    const options = {
      maximumAge: settings.getMaximumAge(),
      timeout: settings.getTimeout(),
      enableHighAccuracy: settings.getAccuracy(),
    };
    this.getCurrentLocation(options, (position) => {
      if (this.polling === task) {
        this.runner.stopAll();
        task.interval = settings.getInterval();
        if (settings.getTaskEnabled()) this.runner.start(task);
      }
      this.setLocationCoordinates(report, position);
    });
  }
}
