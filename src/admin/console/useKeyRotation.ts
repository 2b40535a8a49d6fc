/*
 * Drives a rotation of the signing keys: a reducer holds its state, a request starts it, and a
 * poller follows it by its receipt until it ends. The id of the operation ties the request, the
 * answers and the polling together, so a late answer can be told from a current one. Success
 * clears the session and leads to the login; another end reloads the key status.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useReducer } from 'react';
import { useNavigate } from 'react-router';
import { keyRotationPhrase } from '../../config';
import { path } from '../../core/api/path';
import { createPoller } from '../../core/realtime/poller';
import { useShown } from '../../core/ui/controls/useShown';
import { adminClient, clearAdminSession } from '../kit/adminClient';
import { dataAnyhow } from '../kit/dataAnyhow';
import {
  hasEnded,
  type JwtKeyStatus,
  type JwtRotationOperation,
  newRotation,
  rotationReducer,
} from './keyRotation';

const timeout = 30_000;

/** The state of the signing keys, and their rotation from the first try to its end, which signs everybody out. */
export function useKeyRotation() {
  const [rotation, dispatch] = useReducer(rotationReducer, undefined, newRotation);
  const { operationId, receipt, phase } = rotation;
  const status = useQuery({
    queryKey: ['console signing keys'],
    // A query function must not resolve to undefined, so a missing answer becomes null.
    queryFn: async () => {
      const answer = adminClient.get<JwtKeyStatus | undefined>('/jwt-key/status', { timeout });
      return (await dataAnyhow(answer)) ?? null;
    },
  });

  // Nothing is polled until there is a receipt. When the id or the receipt changes, or the
  // component goes, the cleanup disposes of the old poller.
  useEffect(() => {
    if (!receipt) return;
    const headers = { 'X-Operation-Receipt': receipt };
    const poller = createPoller(async () => {
      try {
        const answer = await dataAnyhow(
          adminClient.get<JwtRotationOperation>(path`/jwt-key/operations/${operationId}`, {
            anonymous: true,
            headers,
            timeout,
          }),
        );
        dispatch({ type: 'polled', receipt, answer });
      } catch (error) {
        dispatch({ type: 'poll failed', receipt, error });
      }
    });
    poller.start();
    return poller.dispose;
  }, [operationId, receipt]);

  const navigate = useNavigate();
  const { refetch } = status;
  useEffect(() => {
    // The session is cleared before the move to the login page, and `replace` keeps this page out
    // of the browser's history.
    if (phase === 'succeeded') {
      clearAdminSession();
      navigate('/admin/login', { replace: true });
    } else if (hasEnded({ phase })) {
      void refetch();
    }
  }, [phase, navigate, refetch]);

  const shown = useShown(operationId);

  async function rotate() {
    dispatch({ type: 'sent' });
    // The server may refuse a wrong password as it does a session that has run out. So the session is renewed before,
    // and the password is sent once.
    await refetch();
    // Renewing takes time. If another operation is current by now, the password isn't sent for the
    // old one.
    if (shown.current !== operationId) return;
    const headers = { 'X-Operation-ID': operationId, 'X-Admin-Password': rotation.password };
    const body = { confirmation: keyRotationPhrase };
    try {
      const answer = await dataAnyhow(
        adminClient.act<JwtRotationOperation>('/jwt-key/rotate', body, { headers, timeout, renew: false }),
      );
      dispatch({ type: 'answered', operationId, answer });
    } catch (error) {
      dispatch({ type: 'failed', operationId, error });
    }
  }

  return { status, rotation, dispatch, rotate };
}
