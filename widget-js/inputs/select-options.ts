export interface SelectOption {
  id: string;
  value: string;
}

/** The option to start with: the one of that id, or else the first whose id holds it. */
export function defaultOptionOf<Option extends SelectOption>(
  options: readonly Option[],
  id: string | undefined,
): Option | undefined {
  if (!id) return undefined;
  return (
    options.find((option) => String(option.id) === String(id)) ??
    options.find((option) => String(option.id).includes(id))
  );
}
