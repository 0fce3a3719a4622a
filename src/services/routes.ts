/** What a page's frame needs to know before the page itself is loaded. */
interface Frame {
  title: string
  /** One of the three tabs: entered by the tab bar or a relaunch, never pushed. */
  tab?: boolean
  pullDown?: boolean
  /** The page draws its own header. */
  bare?: boolean
  /** Colour of a dark title bar; its text is white. */
  bar?: string
}

export interface Route extends Frame {
  path: Address
}

const route = <Path extends string>(path: Path, title: string, settings: Omit<Frame, 'title'> = {}) => {
  const frame: Frame = { title, ...settings }
  return { path, ...frame }
}

export const HOME = '/pages/tabbar/first/index'
export const SIGN_IN = '/pages/security/login/index'
export const SHOP_CHOOSER = '/pages/tabbar/shops/index'

/** Every page that the app can open; a navigation to anything else opens nothing. */
export const routes = [
  // pages/tabbar
  route('/pages/tabbar/first/index', '', { tab: true, pullDown: true, bare: true }),
  route('/pages/tabbar/work/index', '工作台', { tab: true, pullDown: true }),
  route('/pages/tabbar/notice/index', '我的消息'),
  route('/pages/tabbar/center/index', '我的', { tab: true, bare: true }),
  route('/pages/tabbar/shops/index', '请选择管理门店'),

  // pages/traceability
  route('/pages/traceability/purchase-declaration/declaration-list/index', '采购报单'),
  route('/pages/traceability/purchase-declaration/declaration-detail/index', '报单明细'),
  route('/pages/traceability/purchase-declaration/declaration-add/index', '报单明细'),
  route('/pages/traceability/purchase-declaration/declaration-import/index', '历史报单导入'),
  route('/pages/traceability/purchase-declaration/material-add/index', '报单原料新增'),
  route('/pages/traceability/material-manage/material-manage-list/index', '原料库管理'),
  route('/pages/traceability/material-manage/material-manage-add/index', '新增原料'),
  route('/pages/traceability/material-manage/material-manage-detail/index', '原料明细'),
  route('/pages/traceability/warehous-acceptance/warehous-acceptance-list/index', '入库验收'),
  route('/pages/traceability/warehous-acceptance/warehous-acceptance-import/index', '报单选择'),
  route('/pages/traceability/warehous-acceptance/warehous-acceptance-detail/index', '验收明细'),
  route('/pages/traceability/warehous-acceptance/warehous-acceptance-detailNo/index', '验收明细'),
  route('/pages/traceability/warehous-acceptance/material-acceptance-detail/index', '原料验收明细'),
  route('/pages/traceability/warehous-acceptance/material-acceptance-look/index', '原料验收明细'),
  route('/pages/traceability/warehous-acceptance/material-acceptance-detailNo/index', '原料验收明细'),
  route('/pages/traceability/warehous-acceptance/warehous-acceptance-add/index', '验收原料选择'),
  route('/pages/traceability/warehous-acceptance/type-supplier-list/index', '验收材料上传'),
  route('/pages/traceability/warehous-acceptance/upload-accept/index', '验收材料上传'),
  route('/pages/traceability/warehous-acceptance/direct-acceptance/index', '直接验收'),
  route('/pages/traceability/abnormal-records/abnormal-list/index', '异常记录'),
  route('/pages/traceability/abnormal-records/abnormal-detail-list/index', '异常记录详情'),
  route('/pages/traceability/inventory-manage/inventory-manage-home/index', '库存管理'),
  route('/pages/traceability/inventory-manage/ck-list/index', '库存管理'),
  route('/pages/traceability/inventory-manage/ck-add/index', '新增原料仓库'),
  route('/pages/traceability/inventory-manage/inventory-list/index', '入库登记'),
  route('/pages/traceability/inventory-manage/registration-detail/index', '入库登记'),
  route('/pages/traceability/inventory-manage/registration-detail-wc/index', '入库登记'),
  route('/pages/traceability/inventory-manage/registration-edit/index', '原料入库登记'),
  route('/pages/traceability/inventory-manage/registration-look/index', '原料入库登记'),
  route('/pages/traceability/inventory-manage/registration-detail-add/index', '原料选择'),
  route('/pages/traceability/inventory-manage/registration-raw-add/index', '原料入库登记'),
  route('/pages/traceability/inventory-manage/registration-raw-look/index', '原料明细'),
  route('/pages/traceability/material-outbound/outbound-list/index', '领料出库'),
  route('/pages/traceability/material-outbound/outbound-add/index', '领料出库'),
  route('/pages/traceability/material-outbound/outbound-detail/index', '出库明细', { bar: '#3377FF' }),
  route('/pages/traceability/material-outbound/outbound-look/index', '领料出库'),
  route('/pages/traceability/material-outbound/outbound-import/index', '报单出库'),

  // pages/security
  route('/pages/security/login/index', '登录', { bare: true }),
  route('/pages/security/login-prompt/index', '授权登录'),
  route('/pages/security/privacy/index', '隐私政策'),
  route('/pages/security/agreement/index', '用户使用协议'),
  route('/pages/security/login-reset/index', '重置验证'),
  route('/pages/security/login-validation/index', ''),
  route('/pages/security/login-tips/index', ''),
  route('/pages/security/login-password/index', ''),
  route('/pages/security/login-retrieve/index', ''),
  route('/pages/security/sample-weight/index', '留样称授权登录', { bare: true }),
  route('/pages/security/traceability-login/index', '智能溯源秤授权登录', { bare: true }),

  // pages/home
  route('/pages/home/home-add/index', '添加'),
  route('/pages/home/home-config/index', '自定义配置'),
  route('/pages/home/map/app-select-shop/index', '附近门店'),
  route('/pages/home/map/select-shop/index', '附近门店'),

  // pages/digital-ledger
  route('/pages/digital-ledger/list/index', '数字化台账'),
  route('/pages/digital-ledger/task-detail/index', '任务详情'),
  route('/pages/digital-ledger/template-detail/index', ''),
  route('/pages/digital-ledger/write-task/index', '台账模版'),
  route('/pages/digital-ledger/record-detail/index', '台账模版'),

  // pages/wisdom
  route('/pages/wisdom/wisdom-space/index/index', '智慧场景'),
  route('/pages/wisdom/wisdom-space/detail/index', '设备详情'),
  route('/pages/wisdom/wisdom-space/air-switch/index', '设备详情'),
  route('/pages/wisdom/wisdom-space/device-detail/tracing/index', '设备详情'),
  route('/pages/wisdom/wisdom-space/wireless-switch/index', '设备详情'),
  route('/pages/wisdom/wisdom-space/camera-detail/index', '设备详情'),
  route('/pages/wisdom/wisdom-space/history/index', '历史报警'),

  // pages/food-safety
  route('/pages/food-safety/foodSafe-account/index/index', '食安台账'),
  route('/pages/food-safety/foodSafe-account/upload/index', '食安台账上报'),
  route('/pages/food-safety/sample-record/record/index', '留样管理'),
  route('/pages/food-safety/risk/risk-handle/index', '风险处理'),
  route('/pages/food-safety/risk/stranger-detail/index', '陌生人报警'),
  route('/pages/food-safety/sample-record/detail/index', '留样记录详情'),
  route('/pages/food-safety/sample-enter/sample-enter/index', '留样录入'),
  route('/pages/food-safety/tableware-disinfection/disinfect-enter/index', '餐饮具消毒录入'),
  route('/pages/food-safety/tableware-disinfection/disinfect-record/index', '餐饮具消毒记录'),
  route('/pages/food-safety/morning-check/index/index', '晨检记录'),
  route('/pages/food-safety/morning-check/detail/index', '晨检详情'),
  route('/pages/food-safety/morning-check/enter/index', '导出报表'),
  route('/pages/food-safety/attendance-management/index/index', '考勤统计'),
  route('/pages/food-safety/attendance-management/detail/index', '考勤明细'),
  route('/pages/food-safety/attendance-management/enter/index', '导出报表'),
  route('/pages/food-safety/raw-material/enter/index', '原材料验收'),
  route('/pages/food-safety/raw-material/check/index', '原材料验收'),
  route('/pages/food-safety/sample-enter/dishes-store/index', '菜品选择'),
  route('/pages/food-safety/alarm-census/alarm-detail/index', 'AI行为分析报警'),
  route('/pages/food-safety/alarm-census/out-people/index', '事件详情', { bare: true }),
  route('/pages/food-safety/attendance/index', '考勤统计'),
  route('/pages/food-safety/alarm-census/alarm-census/index', '智能报警统计'),
  route('/pages/food-safety/complaint/complaint-record/index', '问题与反馈'),
  route('/pages/food-safety/complaint/complaint-detail/index', '反馈详情'),
  route('/pages/food-safety/complaint/advice-detail/index', '建议详情'),
  route('/pages/food-safety/statistical-report/index/index', '统计报表'),
  route('/pages/food-safety/device-view/index', '设备查看'),
  route('/pages/food-safety/dashboard-show/index', '大屏预览', { bare: true }),
  route('/pages/food-safety/organism-risk/risk-list/index', '生物风险'),
  route('/pages/food-safety/organism-risk/risk-detail/index', '检测详情'),
  route('/pages/food-safety/complaint/favorable-detail/index', '就餐好评详情'),
  route('/pages/food-safety/personnel-legacy/index', '人员遗留风险'),
  route('/pages/food-safety/workforce-management/management/index', '排班管理'),
  route('/pages/food-safety/workforce-management/information/index', '班别信息', { bar: '#1876FF' }),
  route('/pages/food-safety/workforce-management/add/index', '新增关联员工'),
  route('/pages/food-safety/attendance-details/index/index', '考勤明细'),
  route('/pages/food-safety/attendance-details/details/index', '员工考勤详情'),

  // pages/shop
  route('/pages/shop/day/list/index', '日管控报告'),
  route('/pages/shop/day/add/index', '日管控上报'),
  route('/pages/shop/day/detail/index', '日管控上报详情', { bar: '#3772F6' }),
  route('/pages/shop/sample/meal/index', ''),
  route('/pages/shop/sample/food/index', '', { bar: '#0569FC' }),
  route('/pages/shop/sample/submit/index', '', { bar: '#0569FC' }),
  route('/pages/shop/sample/record/index', '菜品导入'),
  route('/pages/shop/sample/print/index', '打印预览', { bar: '#0569FC' }),
  route('/pages/shop/blue-tooth/list/index', ''),
  route('/pages/shop/sample/detail/index', ''),
  route('/pages/shop/internal-learn/list/index', '培训管理'),
  route('/pages/shop/internal-learn/detail/index', '资料详情'),
  route('/pages/shop/internal-learn/in-detail/index', '资料详情'),
  route('/pages/shop/shop-info/index', '门店信息'),
  route('/pages/shop/shop-info/choose-address/index', '选择地址'),
  route('/pages/shop/shop-info/public-info/index', '公示设置'),
  route('/pages/shop/shop-info/relative-info/index', '关联设置'),
  route('/pages/shop/shop-info/staff-info/index', '员工设置'),
  route('/pages/shop/dish-library/list/index', '菜品库'),
  route('/pages/shop/dish-library/library-do/index', '添加菜品'),
  route('/pages/shop/dish-library/dish-detail/index', '菜品详情'),
  route('/pages/shop/dish-library/edit-base/index', '菜品基本信息'),
  route('/pages/shop/dish-library/edit-public/index', '菜品公示信息'),
  route('/pages/shop/dish-library/edit-sample/index', '菜品留样信息'),
  route('/pages/shop/dish-library/raw/index', '菜品构成'),
  route('/pages/shop/dish-library/edit-price/index', '编辑菜价信息'),
  route('/pages/shop/dept/first/index', '部门管理'),
  route('/pages/shop/dept/add/index', '添加子部门'),
  route('/pages/shop/dept/edit/index', '编辑部门'),
  route('/pages/shop/dept/sort/index', '部门排序'),
  route('/pages/shop/dept/search/index', '搜索部门'),
  route('/pages/shop/stall/list/index', '档口管理'),
  route('/pages/shop/stall/add/index', '添加档口'),
  route('/pages/shop/stall/detail/index', ''),
  route('/pages/shop/supplier/list/index', '供货商管理'),
  route('/pages/shop/supplier/raw/index', '选择供应原料'),
  route('/pages/shop/supplier/add/index', '添加供货商'),
  route('/pages/shop/supplier/detail/index', '', { bar: '#1A54E1' }),
  route('/pages/shop/supplier/edit-base/index', '基本信息'),
  route('/pages/shop/supplier/upload/index', '上传文件'),
  route('/pages/shop/publicize/publicize-list/index', '宣传管理'),
  route('/pages/shop/publicize/cockpit-preview/index', '驾驶舱预览'),
  route('/pages/shop/lost-found/list/index', '失物招领'),
  route('/pages/shop/lost-found/add/index', '新增失物'),
  route('/pages/shop/supplier/jc-list/index', ''),
  route('/pages/shop/supplier/report-add/index', '编辑检测报告'),

  // pages/Intelligent
  route('/pages/Intelligent/disinfect-record/index', '门店消毒记录'),
  route('/pages/Intelligent/pesticide-residue/index', '农残检测'),
  route('/pages/Intelligent/manual-report/index', '上报农残检测'),
  route('/pages/Intelligent/detection-details/index', '农残检测详情'),
  route('/pages/Intelligent/equipment/index', '设施设备维保'),
  route('/pages/Intelligent/equipment/add/index', '新增设备设施'),
  route('/pages/Intelligent/equipment/detail/index', '设施设备维保明细'),
  route('/pages/Intelligent/equipment/edit/index', '编辑设备设施'),

  // pages/bill
  route('/pages/bill/journal/look/list/index', '自检记录'),
  route('/pages/bill/journal/look/list-search/index', '搜索', { pullDown: true }),
  route('/pages/bill/journal/look/list-filter/index', '筛选', { pullDown: true }),
  route('/pages/bill/journal/look/detail/index', '日志详情', { bare: true }),
  route('/pages/bill/journal/look/check/index', '审核日志'),
  route('/pages/bill/journal/write/list/index', '自检自清'),
  route('/pages/bill/journal/write/detail/index', '写日志'),
  route('/pages/bill/nuclein-management/nuclein-prove/index', '核酸报告', { bar: '#1890ff' }),
  route('/pages/bill/nuclein-management/nuclein-upload/index', '上传图片', { bar: '#1890ff' }),
  route('/pages/bill/store-ticket/ticket-list/index', '处罚记录'),
  route('/pages/bill/store-ticket/ticket-detail/index', '处罚详情'),
  route('/pages/bill/internal-learn/list/index', '内部资料'),
  route('/pages/bill/internal-learn/detail/index', '资料详情'),
  route('/pages/bill/disinfect-management/index', '消毒管理'),
  route('/pages/bill/soak/index', '浸泡记录'),

  // pages/center
  route('/pages/center/sample-qrcode/index', '设备绑定授权'),
  route('/pages/center/notice/index', '我的消息'),
  route('/pages/center/code/index', '二维码下载'),
  route('/pages/center/about/index', '关于Plenvora'),
  route('/pages/center/version/index', '功能介绍'),
  route('/pages/center/version-details/index', '更新内容'),
  route('/pages/center/detail/index', '个人信息'),
  route('/pages/center/my-shop/index', '关联门店'),
  route('/pages/center/shop-edit/index', '门店详情'),
  route('/pages/center/reset-password/index', '修改密码'),
  route('/pages/center/feedback/index', '意见反馈'),
  route('/pages/center/attendance/index', '我的考勤'),
  route('/pages/center/qrcode-result/index', '授权登录'),
  route('/pages/center/antechamber-scan/index', '设备绑定授权'),
  route('/pages/center/traceability-scan/index', '设备绑定授权'),

  // pages/notice
  route('/pages/notice/list/index', '消息列表'),
  route('/pages/notice/first/index', '我的消息'),
  route('/pages/notice/list-alarm/index', '智能报警'),
  route('/pages/notice/list-union/index', '物联报警'),
  route('/pages/notice/out-people/index', '物联报警', { bare: true }),
  route('/pages/notice/list-vqk/index', '全部门店'),
  route('/pages/notice/detail/index', '消息详情'),
  route('/pages/notice/detail-vqk/index', '消息详情'),
  route('/pages/notice/detail-inform/index', '设备离线通知'),
  route('/pages/notice/detail-alarm/index', '警报详情'),
  route('/pages/notice/electric/index', '警报详情'),
  route('/pages/notice/stranger/index', '警报详情'),
  route('/pages/notice/list-antiepidemic/index', '防疫详情'),
  route('/pages/notice/check-detail/index', '记录详情'),
  route('/pages/notice/table-detail/index', '检查表详情'),
  route('/pages/notice/rectify-detail/index', '整改详情'),

  // pages/shop-overview
  route('/pages/shop-overview/device-status/select-shop/index', '选择门店'),
  route('/pages/shop-overview/device-status/device-status/index', '设备状态'),
  route('/pages/shop-overview/video-look/all-shop/index', '门店组织'),
  route('/pages/shop-overview/video-look/select-shop/index', '选择门店'),
  route('/pages/shop-overview/video-look/video-look/index', '视频查看'),
  route('/pages/shop-overview/video-look/video-look-app/index', '视频查看', { bare: true }),
  route('/pages/shop-overview/video-look/video-playback-app/index', '视频回放', { bare: true }),
  route('/pages/shop-overview/video-look/video-playback-weixin/index', '视频回放', { bare: true }),

  // pages/shop-check
  route('/pages/shop-check/journal/journal/look/list/index', '自检自清'),
  route('/pages/shop-check/paper-log/log-list/index', '抽查记录'),
  route('/pages/shop-check/paper-log/paper-detail/index', '记录详情'),
  route('/pages/shop-check/journal/journal/look/list-search/index', '搜索', { pullDown: true }),
  route('/pages/shop-check/journal/journal/look/list-filter/index', '筛选', { pullDown: true }),
  route('/pages/shop-check/journal/journal/look/detail/index', '日志详情'),
  route('/pages/shop-check/journal/journal/write/list/index', '写日志'),
  route('/pages/shop-check/journal/journal/write/detail/index', '日志详情'),
  route('/pages/shop-check/journal/journal/statistics/list/index', '统计'),
  route('/pages/shop-check/journal/journal/statistics/list-history/index', '历史周期统计'),
  route('/pages/shop-check/journal/journal/statistics/detail/index', '统计详情'),
  route('/pages/shop-check/offline-log/log-list/index', '巡店记录'),
  route('/pages/shop-check/mission-tour/index', '巡店统计'),
  route('/pages/shop-check/check-log/log-detail/index', '记录详情'),
  route('/pages/shop-check/check-log/check-detail/index', '检查表详情'),
  route('/pages/shop-check/video-log/log-list/index', '视巡记录'),
  route('/pages/shop-check/video-log/log-detail/index', '记录详情'),
  route('/pages/shop-check/shop-rectify/rectify-list/index', '门店整改'),
  route('/pages/shop-check/shop-rectify/rectify-detail/index', '整改详情'),

  // pages/intelligent-monitor
  route('/pages/intelligent-monitor/elec-use/index', '用电管理'),
  route('/pages/intelligent-monitor/water-use/index', '用水管理'),
  route('/pages/intelligent-monitor/meal-flow/index', '餐流监管'),
  route('/pages/intelligent-monitor/operation-room/list/index', '操作间列表'),
  route('/pages/intelligent-monitor/operation-room/history/index', '上报历史'),
  route('/pages/intelligent-monitor/operation-room/upload/index', '操作间上报'),
  route('/pages/intelligent-monitor/ambient-watch/first-page/index', '环境监测'),
  route('/pages/intelligent-monitor/ambient-watch/error-device/index', '异常设备'),
  route('/pages/intelligent-monitor/ambient-watch/shop-detail/index', '环境监测'),
  route('/pages/intelligent-monitor/ambient-watch/device-shop/index', '设备门店'),
  route('/pages/intelligent-monitor/ambient-watch/select-shop/index', '选择门店'),
  route('/pages/intelligent-monitor/ambient-watch/humiture-watch/index', '温湿度监控'),
  route('/pages/intelligent-monitor/antiepidemic-statistics/first-page/index', '客流防疫统计', {
    pullDown: true,
  }),
  route('/pages/intelligent-monitor/antiepidemic-statistics/device-shop/index', '设备门店'),
  route('/pages/intelligent-monitor/antiepidemic-statistics/customer-antiepidemic/index', '入门防疫', {
    pullDown: true,
  }),
  route('/pages/intelligent-monitor/antiepidemic-statistics/shop-rank/index', '门店排名'),
  route('/pages/intelligent-monitor/antiepidemic-statistics/overtemp-event/index', '防疫超温事件'),
  route('/pages/intelligent-monitor/antiepidemic-statistics/abnormal-event/index', '防疫超温事件'),
  route('/pages/intelligent-monitor/ambient-watch/humiture-watch-app/index', '温湿度监控', {
    bare: true,
  }),
  route('/pages/intelligent-monitor/ambient-watch/alarm-shop/index', '报警门店排行'),
  route('/pages/intelligent-monitor/ai-analyse/first-page/index', 'AI报警分析'),
  route('/pages/intelligent-monitor/ai-analyse/shop-detail/index', 'AI分析'),
  route('/pages/intelligent-monitor/ai-analyse/alarm-device/index', '报警设备'),

  // pages/access-management
  route('/pages/access-management/menu-add/index', '提报菜品', { bare: true }),
  route('/pages/access-management/menu-submit/index', '菜单提报'),
  route('/pages/access-management/menu-detail/index', '菜单详情', { bare: true }),
  route('/pages/access-management/staff-authority/index', '员工权限'),
  route('/pages/access-management/staff-management/index', '员工管理'),
  route('/pages/access-management/staff-health/index', '员工个人健康档案'),
  route('/pages/access-management/report-health/index', '健康检查记录上报'),
  route('/pages/access-management/report-health-edit/index', '编辑员工个人健康档案'),
  route('/pages/access-management/staff-detail/index', '', { bar: '#1A54E1' }),
  route('/pages/access-management/staff-edit/index', '编辑信息'),
  route('/pages/access-management/edit-face/index', '编辑人员'),
  route('/pages/access-management/edit-health/index', '编辑健康证'),
  route('/pages/access-management/edit-card/index', '编辑身份证'),
  route('/pages/access-management/staff-modify/index', '新增员工'),
  route('/pages/access-management/face-explain/index', '生物识别信息采集说明'),
  route('/pages/access-management/access-event/index', '门禁事件'),
  route('/pages/access-management/select-shop/index', '选择门店'),
  route('/pages/access-management/visitor/visitor-management/index', '访客管理'),
  route('/pages/access-management/visitor/record-detail/index', '申请记录'),
  route('/pages/access-management/visitor/visitor-add/index', '新增访客'),
  route('/pages/access-management/stranger-alarm/index', '生人管理'),
  route('/pages/access-management/remote-open/index', '远程开门'),

  // pages/check-log
  route('/pages/check-log/offline-log/index', '巡店记录'),
  route('/pages/check-log/log-detail/index', '记录详情'),
  route('/pages/check-log/check-detail/index', '检查表详情'),
  route('/pages/check-log/video-log/log-list/index', '视巡记录'),
  route('/pages/check-log/video-log/log-detail/index', '记录详情'),
  route('/pages/check-log/paper-log/log-list/index', '抽查记录'),
  route('/pages/check-log/paper-log/paper-detail/index', '记录详情'),
  route('/pages/check-log/shop-rectify/rectify-list/index', '门店整改'),
  route('/pages/check-log/shop-rectify/rectify-detail/index', '整改详情'),
]

/** Where a page is found, without its query. A mistyped one doesn't compile. */
export type Address = (typeof routes)[number]['path']

/** The pages of a folder, by name: its last part before "/index". */
export type PageIn<Folder extends string, Path = Address> = Path extends `${Folder}/${infer Name}/index`
  ? Name
  : never
