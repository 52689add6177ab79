import { DEPLOYMENT } from '../../../deployment/deployment';

/**
 * Whether an address that came with a link, or was saved from one, is one of this deployment's own services or on this
 * very machine. Anything else could be after the client token or the buyer's data.
 */
export function isTrustedAddress(address: string): boolean {
  const url = parse(address);
  if (!url) return false;
  const { protocol, hostname, username } = url;
  const { proxyHost, apiHost, stageProxyHost, stageApiHost, stageEventsHost, eventsUrl } = DEPLOYMENT;
  const hosts = [proxyHost, apiHost, stageProxyHost, stageApiHost, stageEventsHost, 'localhost'];
  return (
    /^https?:$/.test(protocol) && !username && [...hosts, new URL(eventsUrl).hostname].includes(hostname)
  );
}

function parse(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch {
    return undefined;
  }
}
