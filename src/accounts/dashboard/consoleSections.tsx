import { ChartColumn, Globe, type LucideIcon, Smartphone, UserRound } from 'lucide-react';
import { type ComponentType, lazy } from 'react';
import type { TextPair } from '../../core/session/language';
import { AccountSummary } from './AccountSummary';
import type { SectionProps } from './availability';
import { Devices } from './Devices';
import { LanguageChoice } from './LanguageChoice';

interface Section {
  key: string;
  label: TextPair;
  /** Without an icon the assistant's picture stands there. */
  Icon?: LucideIcon;
  Panel: ComponentType<SectionProps>;
}

/** The sections of the dashboard, in their order. */
export const consoleSections: Section[] = [
  { key: 'account', label: ['My account', '我的账户'], Icon: UserRound, Panel: AccountSummary },
  {
    key: 'ezu',
    label: ['My Weni', '我的 Weni'],
    Panel: lazy(() => import('./MyEzu').then((unit) => ({ default: unit.MyEzu }))),
  },
  {
    key: 'usage',
    label: ['Plans & usage', '套餐与用量'],
    Icon: ChartColumn,
    Panel: lazy(() => import('./KovaloUsage').then((unit) => ({ default: unit.KovaloUsage }))),
  },
  { key: 'general', label: ['Language & General', '语言与常规'], Icon: Globe, Panel: LanguageChoice },
  { key: 'devices', label: ['Logged-in devices', '已登录设备'], Icon: Smartphone, Panel: Devices },
];
