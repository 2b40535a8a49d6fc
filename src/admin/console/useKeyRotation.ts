import { useQuery } from '@tanstack/react-query';
import { useEffect, useReducer } from 'react';
import { useNavigate } from 'react-router';
import { keyRotationPhrase } from '../../config';
import { path } from '../../core/api/path';
import { createPoller } from '../../core/realtime/poller';
import { adminClient, clearAdminSession } from '../kit/adminClient';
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
    queryFn: async () => {
      const { data } = await adminClient.get<JwtKeyStatus | undefined>('/jwt-key/status', { timeout });
      return data ?? null;
    },
  });

  useEffect(() => {
    if (!receipt) return;
    const headers = { 'X-Operation-Receipt': receipt };
    const poller = createPoller(async () => {
      try {
        const { data: answer } = await adminClient.get<JwtRotationOperation>(
          path`/jwt-key/operations/${operationId}`,
          { anonymous: true, headers, timeout },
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
    if (phase === 'succeeded') {
      clearAdminSession();
      navigate('/admin/login', { replace: true });
    } else if (hasEnded({ phase })) {
      void refetch();
    }
  }, [phase, navigate, refetch]);

  async function rotate() {
    dispatch({ type: 'sent' });
    const headers = { 'X-Operation-ID': operationId, 'X-Admin-Password': rotation.password };
    const body = { confirmation: keyRotationPhrase };
    try {
      const { data: answer } = await adminClient.post<JwtRotationOperation>('/jwt-key/rotate', body, {
        headers,
        timeout,
      });
      dispatch({ type: 'answered', operationId, answer });
    } catch (error) {
      dispatch({ type: 'failed', operationId, error });
    }
  }

  return { status, rotation, dispatch, rotate };
}
