import { path } from '../../../core/api/path';
import { readNow } from '../../../core/api/queries';
import { adminClient } from '../../kit/adminClient';
import type { FieldName } from '../../kit/edits';
import { useRecordForm } from '../../kit/useRecordForm';
import {
  CAPABILITY_LABEL,
  type CapabilityGatewaySnapshot,
  changeGateway,
  gatewayQuery,
  type PlanQuota,
  type ResetCard,
} from './gateway';

export const QUOTA_UNIT_LABEL = { image: '张', video: '条', speech: '分钟', music: '首', search: '次' };

export const RESET_WINDOW_LABEL = { five_hour: '5 小时窗口', week: '每周窗口（同时清零 5 小时）' };

export const RESET_CARD_STATUS_LABEL = { available: '可用', used: '已使用', revoked: '已作废' };

/** 10,000: operators count tokens in 万. */
export const WAN = 10_000;

/** "23.3 万"; a dash for no number. */
export const formatWan = (tokens: number) =>
  Number.isNaN(tokens) ? '-' : `${(tokens / WAN).toLocaleString(undefined, { maximumFractionDigits: 1 })} 万`;

/** What a month's tokens leave for a week, and for five hours. */
export function chatWindowsFromMonth(month: number) {
  const week = Math.floor((month * 7) / 30);
  return { week, fiveHours: Math.floor(week * 0.2) };
}

/** A plan's quota of a capability as operators edit it. What was typed stays a text until it is sent. */
export interface QuotaForm {
  /** Minutes for speech, 万 of tokens for chat. */
  units: string;
  maxDurationSec: string;
  maxResolution: string;
  maxSingleMin: string;
  freeFirst: boolean;
}

/** A number that a quota needs: an emptied one would be 0, and take the capability from the plan. */
export const numberOf = (label: string): FieldName => ({ label, kind: 'number', required: true });

const minutes = (seconds: unknown) => Math.round(Number(seconds) / 60);

export function formOf({ capability, monthly_units, limits = {} }: PlanQuota): QuotaForm {
  const { maxDurationSec = 6, maxResolution = '768P', maxSingleSec, freeFirst } = limits;
  const amounts: Record<string, number> = {
    chat: Number(monthly_units) / WAN,
    speech: minutes(monthly_units),
  };
  return {
    units: String(amounts[capability] ?? monthly_units),
    maxDurationSec: String(maxDurationSec),
    maxResolution,
    maxSingleMin: String(Number(maxSingleSec) ? minutes(maxSingleSec) : 5),
    freeFirst: freeFirst === true,
  };
}

interface QuotaBody {
  monthlyUnits: number;
  limits?: PlanQuota['limits'];
}

export function bodyOf(capability: string, form: QuotaForm): QuotaBody {
  const units = Number(form.units);
  if (capability === 'chat') return { monthlyUnits: Math.round(units * WAN) };
  if (capability === 'speech') {
    return { monthlyUnits: units * 60, limits: { maxSingleSec: Number(form.maxSingleMin) * 60 } };
  }
  if (capability === 'video') {
    const { maxDurationSec, maxResolution } = form;
    return { monthlyUnits: units, limits: { maxDurationSec: Number(maxDurationSec), maxResolution } };
  }
  if (capability === 'search') return { monthlyUnits: units, limits: { freeFirst: form.freeFirst } };
  return { monthlyUnits: units };
}

/** A quota as somebody edits it. */
export function useQuotaForm(quota: PlanQuota) {
  const { plan, capability } = quota;
  return useRecordForm({
    place: `quota ${plan} ${capability}`,
    shown: formOf(quota),
    async read() {
      const { quotas } = await readNow(gatewayQuery);
      const now = quotas.find((one) => one.plan === plan && one.capability === capability);
      return now && formOf(now);
    },
    send: (form) =>
      changeGateway(
        adminClient.put(path`/pac-capabilities/quotas/${plan}/${capability}`, bodyOf(capability, form)),
      ),
  });
}

/** The quotas of all that isn't chat, by capability. */
export const mediaQuotas = ({ quotas }: CapabilityGatewaySnapshot) =>
  Object.keys(CAPABILITY_LABEL).flatMap((kind) => quotas.filter(({ capability }) => capability === kind));

/** Where a card came from. */
export function sourceOf({ source = '' }: ResetCard) {
  if (source === 'admin') return '单个发放';
  return source.startsWith('bulk:') ? '全部发放' : source;
}

const letters = 'abcdefghijklmnopqrstuvwxyz0123456789';

/** Names one grant to many spaces, which the server makes only once. */
export const newBatchId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(10)), (byte) => letters[byte % letters.length]).join('');
