/** What the app's login and registration say of their own. What the browser says too: `v2/client/account-texts.ts`. */

// Login
export const ACCOUNT = '账号';
export const PASSWORD = '密码';
export const REMEMBERED_PASSWORD = '已记住密码，点击登录';
export const REMEMBER = '记住账号';
export const LOGIN_TO_PLAY = '登录捕鱼';
export const NO_ACCOUNT = '没有账号？注册';
export const NOTICE = '结果具有随机性，长期返还目标不等于个人收益保证。';
export const NOT_CLEARED = '未能清除已记住的账号，请重试。';
export const PASSWORD_UNREADABLE = '未能读取已保存的密码，请重新输入。';
export const PASSWORD_STALE = '已保存的密码已失效，请重新输入密码。';
export const PASSWORD_STUCK = '已保存的密码已失效，请取消记住账号后重试。';
export const NOT_REMEMBERED = '已登录，设备未能保存账号密码。';

// Registration
export const NEW_ACCOUNT = '账号（4～32 位）';
export const NICKNAME = '昵称（1～16 字）';
export const NEW_PASSWORD = '密码（8～64 个字符）';
export const PASSWORD_AGAIN = '确认密码';
export const REFERRAL_CODE = '6 位推荐码（选填）';
export const registered = (id: string): string => `注册成功，玩家 ID ${id}。请使用刚设置的密码登录。`;
