import { getDomainUrl } from './settings';

export interface AddressParts {
  href: string;
  protocol: string;
  /** Includes the port if the address names one. */
  host: string;
  hostname: string;
  /** NaN if the address names no port. */
  port: number;
  pathname: string;
  search: string;
  hash: string;
}

const form =
  /^(?<protocol>https?:)\/\/(?<host>(?<hostname>[^:/?#]+)(?::(?<port>\d+))?)(?<pathname>[^?#]*)(?<search>\?[^#]*|)(?<hash>#.*|)$/;

/** Returns undefined if the text is not the address of a web server. */
export function getLocation(address: string): AddressParts | undefined {
  const parts = form.exec(address)?.groups as Record<keyof AddressParts, string> | undefined;
  return parts && { ...parts, href: address, port: Number.parseInt(parts.port, 10) };
}

export const portOf = ({ port, protocol }: AddressParts): number =>
  port || (protocol === 'https:' ? 443 : 80);

const server = () => getLocation(getDomainUrl());

export const getServerProtocol = (): string => server()?.protocol ?? '';
export const getServerIp = (): string => server()?.hostname ?? '';
export const getServerPath = (): string => server()?.pathname ?? '';

export function getServerPort(): number {
  const parts = server();
  return parts ? portOf(parts) : Number.NaN;
}
