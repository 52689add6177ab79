/** The more places, the smaller their pictures. */
export function glyphSize(places: number): number {
  if (places <= 3) return 25;
  if (places <= 5) return 20;
  return places <= 7 ? 18 : 14;
}
