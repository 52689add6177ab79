import { DEPLOYMENT } from '../../../deployment/deployment';

/**
 * Whether an address belongs to this deployment's own services or to this very machine. Addresses come with links, and
 * anybody can send a link: another server could be after the client token or the buyer's data.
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
