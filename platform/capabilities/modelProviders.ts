/** The model providers that owners can bring an account of; their names are made up. */
export const modelProviders = {
  northlight: {
    label: 'Northlight',
    labelZh: '北光',
    models: { chat: ['aurora-2', 'aurora-2-mini'], image: ['lumen-1'] },
    modelsByRegion: { cn: { chat: ['aurora-2-cn'], image: ['lumen-1-cn'] } },
    regions: ['global', 'cn'],
    keyHelp: 'Create a key in the Northlight console under “API access”.',
    keyHelpZh: '在北光控制台的「API 访问」中创建 Key。',
  },
  openline: {
    label: 'Openline (your own server)',
    labelZh: 'Openline（自建服务器）',
    models: { chat: [], image: [], video: [], speech: [], music: [], search: [] },
    baseUrl: 'required',
  },
  reelworks: {
    label: 'Reelworks',
    models: { image: ['still-3'], video: ['reel-2', 'reel-2-fast'], music: ['score-1'] },
    baseUrl: 'optional',
    keyCheck: 'format',
  },
  lark: {
    label: 'Larkvoice',
    labelZh: '百灵',
    models: { speech: ['lark-hd', 'lark-fast'] },
    voice: true,
    keyHelp: 'Keys begin with “lk-”.',
    keyHelpZh: 'Key 以 “lk-” 开头。',
  },
  compass: { label: 'Compass Search', models: { search: ['compass-web'] } },
} as const;
