import { beforeEach } from 'vitest';
import { commands } from 'vitest/browser';

// The browser's pointer stays where the last test has left it, and could hover over new elements there.
beforeEach(() => commands.parkPointer());
