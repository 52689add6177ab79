/**
 * For development and tests: whoever changes a stored record in place gets an error at once. Its readers would never
 * hear of such a change.
 */
export function deepFreeze<Value extends object>(value: Value): Value {
  if (!Object.isFrozen(value)) {
    Object.freeze(value);
    for (const part of Object.values(value)) {
      if (part && typeof part === 'object') deepFreeze(part);
    }
  }
  return value;
}
