/**
 * Runs a step that follows a placed order. A failure is only logged: the order stands, and the buyer must not doubt it.
 */
export async function quietly(step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    console.error(error);
  }
}
