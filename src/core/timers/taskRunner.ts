import type { Listener } from '../events/observable';
import { vq } from '../root';
import { hasPassed } from './hasPassed';

export interface Task {
  /** Gets `args`, or else the number of the run. If it returns false, the task stops. */
  run: Listener;
  onStop?(): void;
  scope?: unknown;
  args?: unknown[];
  interval?: number;
  /** The number of runs, which a script may write as a text. */
  repeat?: number;
  duration?: number;
}

interface StartedTask extends Task {
  taskStartTime: number;
  taskRunTime: number;
  taskRunCount: number;
}

declare global {
  interface VqUtil {
    TaskRunner: typeof TaskRunner;
  }
}

/** Runs any number of periodic tasks on one timer. */
export class TaskRunner {
  private readonly tasks = new Set<StartedTask>();
  private readonly ended = new Set<Task>();
  private period: number;
  private timer?: ReturnType<typeof setInterval>;

  constructor(period?: number) {
    this.period = period || 10;
  }

  start<T extends Task>(task: T): T {
    this.ended.delete(task);
    this.tasks.add(
      Object.assign(task, { taskStartTime: Date.now(), taskRunTime: 0, taskRunCount: 0 }),
    );
    this.period = task.interval || this.period;
    this.timer ??= setInterval(() => this.tick(), this.period);
    return task;
  }

  /** The task is removed at the next tick, and does not run again. */
  stop<T extends Task>(task: T): T {
    this.ended.add(task);
    task.onStop?.call(task.scope ?? task);
    return task;
  }

  stopAll(): void {
    this.halt();
    const tasks = [...this.tasks];
    this.tasks.clear();
    this.ended.clear();
    for (const task of tasks) task.onStop?.();
  }

  private halt(): void {
    clearInterval(this.timer);
    this.timer = undefined;
  }

  private tick(): void {
    const now = Date.now();
    for (const task of this.tasks) if (this.ended.has(task)) this.tasks.delete(task);
    this.ended.clear();
    if (this.tasks.size === 0) this.halt();
    // A task may stop other tasks and start new ones while this loop runs.
    for (const task of [...this.tasks]) {
      if (!this.tasks.has(task) || this.ended.has(task)) continue;
      if (hasPassed(task.interval ?? Number.POSITIVE_INFINITY, task.taskRunTime, now)) {
        const goesOn = this.run(task);
        task.taskRunTime = now;
        if (goesOn === false || String(task.taskRunCount) === String(task.repeat)) {
          this.stop(task);
          return;
        }
      }
      if (task.duration && hasPassed(task.duration, task.taskStartTime, now)) this.stop(task);
    }
  }

  private run(task: StartedTask): unknown {
    if (!task.args) task.taskRunCount += 1;
    return task.run.apply(task.scope ?? task, task.args ?? [task.taskRunCount]);
  }
}

vq.util.TaskRunner = TaskRunner;
