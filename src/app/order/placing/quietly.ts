/**
 * Runs a step that follows a placed order. A failure is only logged: the order stands, and the buyer must not doubt it.
 */
export async function quietly<Outcome>(step: () => Outcome | Promise<Outcome>): Promise<Outcome | undefined> {
  try {
    return await step();
  } catch (error) {
    console.error(error);
    return undefined;
  }
}
