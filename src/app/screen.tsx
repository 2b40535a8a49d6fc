import { type ComponentType, isValidElement, type ReactElement } from 'react';
import { matchPath, matchRoutes, Navigate, Route } from 'react-router';
import { featureGateFor } from '../core/features';
import { RequireAuth } from '../core/session/auth';
import { hasSession } from '../core/session/storedSession';
import { onDemand } from '../core/ui/loading/onDemand';
import { Loading } from './Loading';

/** What is shown at which address. */
export type Screens = Record<string, ReactElement>;

type Load<Name extends string> = () => Promise<Record<Name, ComponentType>>;

/** A whole screen that can't be fetched is for the error boundary. */
const broken = ({ cause }: { cause: unknown }) => {
  throw cause;
};

const loads = new Map<unknown, () => Promise<unknown>>();

/** A screen for everybody, by its file and its name there. */
export function screen<Name extends string>(load: Load<Name>, name: Name) {
  const Screen = onDemand(load, name, { loading: Loading, failed: broken });
  loads.set(Screen, load);
  return <Screen />;
}

/** Fetches the code for an address before it is shown, unless the visitor will be sent to the sign-in. */
export function prefetch(screens: Screens, address: string) {
  const routes = Object.entries(screens).map(([path, element]) => ({ path, element }));
  let part: unknown = matchRoutes(routes, address)?.[0]?.route.element;
  while (isValidElement<{ to?: string; children?: unknown }>(part)) {
    const { type, props } = part;
    if (type === RequireAuth && !hasSession()) return;
    if (props.to) return prefetch(screens, props.to);
    const load = loads.get(type);
    load?.().catch(() => {});
    part = props.children;
  }
}

/** A screen that needs a signed-in user. */
export const signedIn = <Name extends string>(load: Load<Name>, name: Name) => (
  <RequireAuth>{screen(load, name)}</RequireAuth>
);

export const redirect = (to: string) => <Navigate to={to} replace />;

export const routesOf = (screens: Screens) =>
  Object.entries(screens).map(([path, element]) => <Route key={path} path={path} element={element} />);

/** Whether an address shows one of the screens, and not the notice of a closed feature. */
export function hasScreen(screens: Screens, address: string) {
  const path = address.replace(/[?#].*/, '');
  return !featureGateFor(path) && Object.keys(screens).some((pattern) => matchPath(pattern, path));
}
