import { beforeEach } from 'vitest';
import { commands } from 'vitest/browser';

// The browser's pointer stays where the last test has left it, and would point at what opens there.
beforeEach(() => commands.parkPointer());
