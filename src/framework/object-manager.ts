import type { Logger } from './logger';
import type { ClassName, ObjectKey, ObjectOf, SharedObjects } from './names';
import { parseNameSpaces } from './util';

/** Holds the objects that the whole game shares, such as the player and the settings. */
export class ObjectManager {
  objects: Partial<Record<string, object>> = {};

  constructor(private readonly logger: Logger) {}

  /** Returns a shared object. If it doesn't exist yet, it is created from the given class. */
  fetch<K extends ObjectKey>(key: K, className?: ClassName): SharedObjects[K] | false {
    const object = this.objects[key];
    if (object) return object as SharedObjects[K];
    if (className === undefined) {
      this.logger.log(`ObjectManager :: Could not fetch object with key "${key}". Object Class not provided`);
      return false;
    }
    const made = this.create(className);
    if (made) this.objects[key] = made;
    return made as SharedObjects[K] | false;
  }

  create<N extends ClassName>(className: N): ObjectOf<N> | false {
    const Class = parseNameSpaces(className, this.logger);
    if (typeof Class === 'function') return new (Class as new () => ObjectOf<N>)();
    this.logger.log(`ObjectManager :: Could not create object with class "${className}".`);
    return false;
  }

  store<K extends ObjectKey>(key: K, object: SharedObjects[K]): void {
    if (this.objects[key]) {
      this.logger.log(`ObjectManager :: Warning - Overwriting the value currently stored under the key: "${key}".`);
    }
    this.objects[key] = object as object;
  }

  deleteObject(key: ObjectKey): void {
    delete this.objects[key];
  }

  reset(): void {
    this.objects = {};
  }
}
