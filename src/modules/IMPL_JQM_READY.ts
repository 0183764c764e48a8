// The start-up asks every binding for this module. The touch binding has nothing to add here.
export {};
