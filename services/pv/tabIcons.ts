import { renderTabBarImageIcon } from '~/core/navigation/layouts';

export const tabIcons = {
  overview: renderTabBarImageIcon(require('./img/ic_tab_gl_blank.png'), require('./img/ic_tab_gl_fill.png')),
  list: renderTabBarImageIcon(require('./img/ic_tab_lieb_blank.png'), require('./img/ic_tab_lieb_fill.png')),
  map: renderTabBarImageIcon(require('./img/ic_tab_dt_blank.png'), require('./img/ic_tab_dt_fill.png')),
  services: renderTabBarImageIcon(require('./img/ic_tab_module_blank.png'), require('./img/ic_tab_module_fill.png')),
  monitor: renderTabBarImageIcon(require('./img/ic_tab_monitor_blank.png'), require('./img/ic_tab_monitor_fill.png')),
  charts: renderTabBarImageIcon(require('./img/ic_tab_tb_blank.png'), require('./img/ic_tab_tb_fill.png')),
  devices: renderTabBarImageIcon(require('./img/ic_tab_sb_blank.png'), require('./img/ic_tab_sb_fill.png')),
  income: renderTabBarImageIcon(require('./img/ic_tab_sy_blank.png'), require('./img/ic_tab_sy_fill.png')),
};
