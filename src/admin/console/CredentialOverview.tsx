import { useQuery } from '@tanstack/react-query';
import { ApiError, reason } from '../../core/api/errors';
import { isRecord, listOf, recordsIn, textOf } from '../../core/records';
import { drawEach } from '../../core/ui/controls/Boundary';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { AdminPage } from '../kit/AdminPage';
import { AdminTable, type Column } from '../kit/AdminTable';
import { adminClient } from '../kit/adminClient';
import { consoleFailure } from '../kit/consoleFailure';
import { dataAnyhow } from '../kit/dataAnyhow';
import { type Tone, tones } from '../kit/tones';
import { WaitingPage } from '../kit/WaitingPage';

interface ServiceCatalogEntry {
  id: string | number;
  name: string;
  status: string;
  server: string;
  /** What keeps the process running. */
  manager: string;
  pid: number;
  startedAt: string;
  uptimeSeconds: number;
  purpose: string;
}

interface CredentialCatalogEntry {
  id: string;
  name: string;
  purpose: string;
  classification: string;
  state: string;
  /** Where its value comes from. */
  authority: string;
  locations?: string[];
  consumers?: string[];
  /** Null for what is no value: the entry only names a source or something to audit. */
  configured?: boolean | null;
  risk: string;
  /** How a change takes effect. */
  reloadStrategy: string;
}

/** The texts of a list, each once. */
const textsIn = (value: unknown) => [...new Set(listOf(value).flatMap((text) => textOf(text) ?? []))];

const riskTones: Record<string, Tone> = { critical: 'error', high: 'warn', medium: 'info', low: 'ok' };

function configurationOf({ configured }: CredentialCatalogEntry) {
  if (configured === null) return '权威/审计项';
  return configured ? '已配置（隐藏）' : '未配置/未启用';
}

const columns: Column<CredentialCatalogEntry>[] = [
  { head: 'ID', cell: ({ id }) => id },
  { head: '名称', whole: true, cell: ({ name }) => <strong>{name}</strong> },
  { head: '功能', whole: true, cell: ({ purpose }) => purpose },
  {
    head: '分类/状态',
    whole: true,
    cell: ({ classification, state }) => (
      <>
        {classification}
        <span className="block text-kv-muted">{state}</span>
      </>
    ),
  },
  { head: '权威来源', whole: true, cell: ({ authority }) => <code>{authority}</code> },
  {
    head: '使用位置/文件',
    whole: true,
    cell: ({ locations }) => (
      <ul className="flex flex-col gap-0.5">
        {textsIn(locations).map((location) => (
          <li key={location}>
            <code>{location}</code>
          </li>
        ))}
      </ul>
    ),
  },
  { head: '消费者', whole: true, cell: ({ consumers }) => textsIn(consumers).join('、') },
  { head: '配置状态', cell: configurationOf },
  {
    head: '风险',
    cell: ({ risk }) => (
      <strong className={Object.hasOwn(riskTones, risk) ? tones[riskTones[risk] ?? 'ink'] : undefined}>
        {risk}
      </strong>
    ),
  },
  { head: '生效/轮换约束', whole: true, cell: ({ reloadStrategy }) => reloadStrategy },
];

/** Every service and credential that the platform stands on, without a single secret. */
export function CredentialOverview() {
  const load = useQuery({ queryKey: ['console credentials'], queryFn: loadCatalogue });
  const { data, error } = load;
  if (!data) return <WaitingPage of={load}>加载失败：{textOfFailure(error)}</WaitingPage>;

  const { services, credentials } = data;
  return (
    <AdminPage
      title="凭据总览"
      line="完整只读目录：列出权威来源、代码使用位置、消费者及硬编码/历史载体；不返回任何密钥原值，也不提供修改或重启操作。"
    >
      <div className="flex flex-col gap-1 text-[13px] text-kv-muted">
        <p>
          2026-10-18 已按 Kovalo 实际情况重新核对（源码、服务器上的配置名称与权限、Kovalo 报告），编号为
          KV-xxx；Personal AI 相关项 2026-10-22、2026-10-29 补充（模型网关多
          Key、对话套餐、浏览器接管）；原项目的历史记录不再列出。“已配置”只表示该项现在有值，不是实时认证检测。
        </p>
        <p>
          带日期的状态是已完成验收记录，不代表后续轮换的实时结果。JWT 当前配置和操作结果请查看{' '}
          <ScreenLink
            to="/admin/jwt-key-management"
            otherwise="JWT 签名密钥"
            className="text-kv-ink underline underline-offset-4"
          >
            JWT 签名密钥
          </ScreenLink>
          。
        </p>
      </div>
      <h2 className="text-base">服务</h2>
      <ul className="grid grid-cols-1 gap-3 md:grid-cols-2 2xl:grid-cols-4">
        {drawEach(services, (service) => (
          <li key={service.id} className="rounded-2xl border border-kv-line bg-white p-4 text-[13px]">
            <p className="flex items-baseline justify-between gap-3 text-sm">
              <strong>{service.name}</strong>
              <span className="text-kv-ok">{service.status}</span>
            </p>
            <p>
              {service.server} · {service.manager} · PID {service.pid}
            </p>
            <p>
              启动：{service.startedAt} · uptime {service.uptimeSeconds}s
            </p>
            <p className="mt-1 text-kv-muted">{service.purpose}</p>
          </li>
        ))}
      </ul>
      <h2 className="text-base">凭据与风险目录（{credentials.length} 项）</h2>
      <AdminTable rows={credentials} columns={columns} />
    </AdminPage>
  );
}

async function loadCatalogue() {
  const data = await dataAnyhow(adminClient.get<unknown>('/credential-overview'));
  if (!isRecord(data)) throw new Error('The answer holds no catalogue.');
  return {
    services: recordsIn<ServiceCatalogEntry>(data.services),
    credentials: recordsIn<CredentialCatalogEntry>(data.credentials),
  };
}

const textOfFailure = (error: unknown) =>
  error instanceof ApiError && error.lost ? consoleFailure(error) : reason(error, '加载失败');
