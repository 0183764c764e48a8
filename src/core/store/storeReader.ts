/*
 * Turns the expressions of a reader's configuration into accessors, which find the records, the
 * total, the additional data and the name of the unique column in an answer. The same function
 * serves two kinds of call: with `new` the accessors become members of the new reader, otherwise
 * of `vq.core`, where each such call replaces those of the one before.
 */
import { vq } from '../root';
import { type Accessor, createAccessor, type Expression } from './accessor';
import type { Fields, StoreRecord } from './storeRecord';

export interface ReaderConfig {
  root?: Expression;
  totalProperty?: Expression;
  additionalData?: Expression;
  idProperty?: Expression;
}

interface ReaderMembers {
  reader: ReaderConfig;
  getRoot: Accessor<StoreRecord[]>;
  getTotal: Accessor<number>;
  getAdditionalData: Accessor<Fields>;
  getUniqueColumnName: Accessor<string>;
  setTotalCount(count?: number): void;
}

export interface StoreReader extends ReaderMembers {
  createAccessor: typeof createAccessor;
}

interface StoreReaderMaker {
  new (config: ReaderConfig, store: { totalAvailableRecords?: number }): StoreReader;
  (mergeSet: object): void;
}

declare global {
  // Partial, because these members are missing until the first call without `new`.
  interface VqCore extends Partial<ReaderMembers> {
    storeReader: StoreReaderMaker;
  }
}

/**
 * Reads list answers. Grids also call this without `new`. It then stores the records to merge as
 * `vq.core.reader`. So it is a function and not a class.
 */
function storeReader(
  this: unknown,
  config: ReaderConfig,
  store?: { totalAvailableRecords?: number },
): void {
  const members: ReaderMembers = {
    reader: config,
    getRoot: createAccessor(config.root),
    getTotal: createAccessor(config.totalProperty),
    getAdditionalData: createAccessor(config.additionalData),
    getUniqueColumnName: createAccessor(config.idProperty),
    setTotalCount(count) {
      // A call without a store has no total to keep, so this does nothing.
      if (store) store.totalAvailableRecords = count;
    },
  };
  Object.assign(new.target ? (this as StoreReader) : vq.core, members);
}

// Only readers made with `new` inherit this; `vq.core` does not get it.
storeReader.prototype.createAccessor = createAccessor;

export const StoreReader = storeReader as unknown as StoreReaderMaker;

vq.core.storeReader = StoreReader;
