import { path } from '../../../core/api/path';
import { withoutNulls } from '../../../core/records';
import type { BadgeTone } from '../../../core/ui/controls/Card';
import { adminClient } from '../../kit/adminClient';
import { logLoad } from '../../kit/loggedFailures';

interface Account {
  username?: string;
  email?: string;
}

/** The account of an outside agent as operators see it. Its key and secret never come along. */
export interface AdminAgentRecord {
  id: number | string;
  userId?: number | string;
  agentUser?: Account | null;
  /** Nobody while the agent is bound to no one. */
  owner?: Account | null;
  agentName?: string;
  status: string;
  notifyMode?: string;
  webhookUrl?: string;
  createdAt?: string;
  hasApiKey?: boolean;
  hasApiSecret?: boolean;
}

export interface AdminAgentStats {
  total?: number;
  verified?: number;
  unverified?: number;
  disabled?: number;
}

export const AGENT_STATUS_LABEL: Record<string, [text: string, tone: BadgeTone]> = {
  verified: ['已认证', 'ok'],
  unverified: ['未认证', 'warn'],
  disabled: ['已禁用', 'error'],
};

export const agentKey = (id: string) => ['console agent', id];

export async function loadAgent(id: string) {
  const { data } = await adminClient
    .get<{ agent?: AdminAgentRecord } | null>(path`/agents/${id}`)
    .catch(logLoad('获取 Agent 详情'));
  return withoutNulls(data?.agent);
}
