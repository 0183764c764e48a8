/*
 * Runs the timer classes on a fake clock, so that each advance fires the due ticks at once and the
 * call counts are exact. The task runner's tests cover the shared tick, the ways in which a task
 * ends, and changes made from within a run. The others cover restarted delays, timers that fire
 * early and the load wait.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { dataLoadCallBackTimer } from './dataLoadWait';
import { DelayedTask } from './delayedTask';
import { TaskRunner } from './taskRunner';

// The fake timers replace Date too, so hasPassed reads the same clock that drives the intervals.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

describe('task runner', () => {
  test('the first task sets the tick for all', () => {
    const runner = new TaskRunner();
    const slow = runner.start({ run: vi.fn(), interval: 1000 });
    // The timer already ticks every 1000 ms and is kept, so this task gets three runs in 3000 ms
    // instead of sixty.
    const quick = runner.start({ run: vi.fn(), interval: 50 });
    vi.advanceTimersByTime(999);
    expect(slow.run).not.toHaveBeenCalled();
    vi.advanceTimersByTime(2001);
    expect(slow.run.mock.calls).toEqual([[1], [2], [3]]);
    expect(quick.run).toHaveBeenCalledTimes(3);
    runner.stopAll();
    expect(vi.getTimerCount()).toBe(0);
  });

  // Runs are counted only for tasks without arguments. With them the count stays 0, so repeat 3 is
  // never reached, while repeat 0 matches after the first run. A duration of 50 is checked after
  // the run at 50 ms, which makes five runs. Without an interval no run is ever due, but the
  // duration still ends the task.
  test.each([
    { name: 'repeat', task: { interval: 10, repeat: 3 }, runs: 3 },
    { name: 'repeat as a text', task: { interval: 10, repeat: '3' as never }, runs: 3 },
    { name: 'repeat, which given arguments hide', task: { interval: 10, repeat: 3, args: ['x'] } },
    { name: 'repeat 0 with arguments', task: { interval: 10, repeat: 0, args: ['x'] }, runs: 1 },
    { name: 'duration', task: { interval: 10, duration: 50 }, runs: 5 },
    { name: 'duration without an interval', task: { duration: 50 }, runs: 0 },
  ])('ends by $name', ({ task, runs }) => {
    const scope = {};
    const run = vi.fn();
    const onStop = vi.fn();
    new TaskRunner(10).start({ ...task, run, onStop, scope });
    vi.advanceTimersByTime(200);
    // A case without `runs` never ends, and so runs at each of the 20 ticks.
    expect(run).toHaveBeenCalledTimes(runs ?? 20);
    expect(onStop.mock.contexts).toEqual(runs === undefined ? [] : [scope]);
    // A stopped task leaves the set at the next tick, which then finds no tasks and clears the
    // timer.
    expect(vi.getTimerCount()).toBe(runs === undefined ? 1 : 0);
  });

  test('a run that answers false puts the later tasks off to the next tick', () => {
    const runner = new TaskRunner(10);
    const first = runner.start({ run: vi.fn(() => false), interval: 10 });
    const second = runner.start({ run: vi.fn(), interval: 10 });
    vi.advanceTimersByTime(10);
    // The tick returns as soon as it has stopped the first task, so the second, though due at 10
    // ms, first runs at 20 ms.
    expect(second.run).not.toHaveBeenCalled();
    vi.advanceTimersByTime(10);
    expect([first, second].map(({ run }) => run.mock.calls.length)).toEqual([1, 1]);
  });

  test('a stopped task does not run again, in the same tick either, unless it is started anew', () => {
    const runner = new TaskRunner(10);
    // `later` is assigned before the first tick calls this function. The loop then finds it among
    // the ended tasks and skips it.
    runner.start({ run: () => runner.stop(later), interval: 10 });
    const later = runner.start({ run: vi.fn(), interval: 10 });
    vi.advanceTimersByTime(30);
    expect(later.run).not.toHaveBeenCalled();

    const again = runner.start({ run: vi.fn(), interval: 10 });
    runner.stop(again);
    // Starting takes the task off the ended ones before a tick can remove it, so both following
    // ticks run it.
    runner.start(again);
    vi.advanceTimersByTime(20);
    expect(again.run).toHaveBeenCalledTimes(2);
  });

  test('stopAll tells a task that was stopped before once more, now on itself', () => {
    const runner = new TaskRunner(10);
    const scope = {};
    const task = runner.start({ run: vi.fn(), onStop: vi.fn(), scope, interval: 10 });
    runner.stop(task);
    // No tick has removed the task yet, so stopAll still finds it and calls onStop as a method of
    // the task, without regard to its scope.
    runner.stopAll();
    expect(task.onStop.mock.contexts).toEqual([scope, task]);
    expect(task.onStop.mock.contexts[1]).toBe(task);
  });

  test('a run may stop all and start itself with a new interval', () => {
    const runner = new TaskRunner();
    const task = {
      interval: 100,
      run: vi.fn(() => {
        // This clears the timer as well. Otherwise the start below would keep the tick of 100 ms.
        runner.stopAll();
        task.interval = 300;
        runner.start(task);
      }),
    };
    const other = { interval: 100, run: vi.fn() };
    runner.start(task);
    runner.start(other);
    // The first run comes at 100 ms and starts a timer of 300 ms, so the second is due at 400 ms.
    vi.advanceTimersByTime(399);
    expect(task.run).toHaveBeenCalledTimes(1);
    vi.advanceTimersByTime(1);
    expect(task.run).toHaveBeenCalledTimes(2);
    // The loop goes through a copy of the tasks, but skips those that stopAll has taken out of the
    // set.
    expect(other.run).not.toHaveBeenCalled();
  });
});

describe('delayed task', () => {
  // The same wait keeps the ticks at 100 and 200, and only 50 ms have passed at the first. Another
  // wait starts a new interval at 50, which ends at 250.
  test.each([
    { second: 100, due: 200 },
    { second: 200, due: 250 },
  ])('waits of 100 at 0 and $second at 50 end in one call at $due', ({ second, due }) => {
    const call = vi.fn();
    const task = new DelayedTask(call);
    task.delay(100);
    vi.advanceTimersByTime(50);
    task.delay(second);
    // With the 50 ms above, this stops 1 ms before the call is due.
    vi.advanceTimersByTime(due - 51);
    expect(call).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1000);
    expect(call.mock.calls).toEqual([[]]);
    expect(vi.getTimerCount()).toBe(0);
  });

  test('after a cancel a new wait calls what was given last', () => {
    const call = vi.fn();
    const scope = {};
    const task = new DelayedTask(() => expect.unreachable());
    task.delay(20, call, scope, [1, 2]);
    task.cancel();
    vi.advanceTimersByTime(100);
    expect(call).not.toHaveBeenCalled();
    // What is left out here keeps its last value, so function, scope and arguments survive the
    // cancel.
    task.delay(20);
    vi.advanceTimersByTime(20);
    expect(call.mock.calls).toEqual([[1, 2]]);
    expect(call.mock.contexts[0]).toBe(scope);
  });
});

test('a timer that fires a moment early by the clock still counts', () => {
  const call = vi.fn();
  const task = new TaskRunner().start({ run: vi.fn(), interval: 100 });
  vi.advanceTimersByTime(100);
  new DelayedTask(call).delay(100);
  // The timers still fire after 100 ms, but by the clock only 99 have passed. hasPassed allows for
  // that one millisecond, so neither waits for another period.
  vi.setSystemTime(Date.now() - 1);
  vi.advanceTimersByTime(100);
  expect(call).toHaveBeenCalledOnce();
  expect(task.run).toHaveBeenCalledTimes(2);
});

test('a delay that a server script leaves out is none', () => {
  const call = vi.fn();
  // The undefined period turns the comparison in hasPassed into one with NaN, which is false, so
  // the first tick is due.
  new DelayedTask(call).delay(undefined as never);
  vi.advanceTimersByTime(10);
  expect(call).toHaveBeenCalledOnce();
  expect(vi.getTimerCount()).toBe(0);
});

test('the data-load wait takes numbers only', () => {
  dataLoadCallBackTimer.setTimeout('250');
  expect(dataLoadCallBackTimer.getTimeout()).toBe(100);
  dataLoadCallBackTimer.setTimeout(250);
  expect(dataLoadCallBackTimer.getTimeout()).toBe(250);
  // The wait belongs to the module, so it is set back to its initial value.
  dataLoadCallBackTimer.setTimeout(100);
});
